/*
 * Keeps delayed work in a list and lets a component on a scene object run it frame by frame. The
 * scheduler owns the list and the component only watches it, so destroying the scheduler drops
 * what still waits.
 */
#include "device/ads/LibraryScheduler.h"

#include <algorithm>
#include <list>
#include <thread>

#include "engine/Engine.h"

struct LibraryScheduler::Agenda
{
    struct Entry
    {
        double time;
        int frameAskedIn;
        std::function<void()> work;
    };

    void RunWhatIsDue()
    {
        Engine& engine = Engine::instance();
        const auto isDue = [&](const Entry& entry)
        { return entry.frameAskedIn < engine.frameCount() && entry.time <= engine.clock().Now(); };
        // Work may add entries while this runs: a list keeps the iterator valid, and the frame
        // check leaves them for a later frame.
        for (auto entry = entries.begin(); (entry = std::find_if(entry, entries.end(), isDue)) != entries.end();)
        {
            const std::function<void()> work = std::move(entry->work);
            entry = entries.erase(entry);
            Guarded("Library", work);
        }
    }

    std::list<Entry> entries;
};

class LibraryScheduler::Pump : public Component
{
public:
    void DoFrame(float) override
    {
        if (const auto living = agenda.lock())
            living->RunWhatIsDue();
        else
            object().Destroy();
    }

    std::weak_ptr<Agenda> agenda;
};

LibraryScheduler::LibraryScheduler(std::string name)
    : agenda(std::make_shared<Agenda>()), _host(Engine::instance().world().root().AddChild(std::move(name)))
{
    _host->AddComponent<Pump>().agenda = agenda;
}

void LibraryScheduler::Later(float seconds, std::function<void()> work)
{
    Engine& engine = Engine::instance();
    agenda->entries.push_back({engine.clock().Now() + seconds, engine.frameCount(), std::move(work)});
}

void LibraryScheduler::Notify(std::function<void()> notification, float seconds)
{
    // Waiting for the thread keeps the capture by reference valid; a listener that itself waits
    // for the main thread would block both.
    Later(seconds, [notification = std::move(notification)]
        { std::thread([&] { Guarded("Notification", notification); }).join(); });
}

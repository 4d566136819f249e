/*
 * Sends log text, exceptions and custom keys to the crash library through a gate that is waiting,
 * open or closed. While it waits, calls are stored; opening makes them in order, and closing
 * discards them. Initialize has to come before OnFirebaseInitialized, which opens the gate only if
 * the log listener exists. Revoked consent closes the gate through the subscription made in
 * Initialize.
 */
#include "analytics/KVNFirebaseCrashlytics.h"

#include <mutex>

#include "core/flow/KVNLogger.h"
#include "core/phone/KVNOutgoingText.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "device/services/Firebase.h"
#include "engine/Engine.h"

namespace
{
constexpr std::size_t MAX_WAIT_SIZE = 50;

/// Lets calls through to the library, holds them back, or drops them.
class Gate
{
public:
    void Open()
    {
        std::lock_guard lock(mutex);
        // Opens only a waiting gate, so a library that becomes ready after consent was revoked
        // doesn't undo Close.
        if (stage != Stage::Waiting)
            return;
        stage = Stage::Open;
        Make([] { Crashlytics::SetCrashlyticsCollectionEnabled(true); });
        for (const auto& call : std::exchange(waitingForInit, {}))
            Make(call);
    }

    void Close()
    {
        std::lock_guard lock(mutex);
        waitingForInit.clear();
        // A gate that never opened makes no call to the library here, as collection was not
        // switched on through it.
        if (std::exchange(stage, Stage::Closed) == Stage::Open)
            Make([] { Crashlytics::SetCrashlyticsCollectionEnabled(false); });
    }

    void Log(const std::string& text)
    {
        Pass([text = WithoutWayToFiles(text)] { Crashlytics::Log(text); });
    }

    void LogException(const std::exception& problem)
    {
        // Type and message are taken as text now, because a stored call may run long after the
        // exception is gone.
        Pass([type = TypeName(problem), message = WithoutWayToFiles(problem.what())]
            { Crashlytics::LogException(type, message); });
    }

    void Pass(std::function<void()> call)
    {
        std::lock_guard lock(mutex);
        if (stage == Stage::Open)
            Make(call);
        else if (stage == Stage::Waiting && waitingForInit.size() < MAX_WAIT_SIZE)
            waitingForInit.push_back(std::move(call));
    }

private:
    enum class Stage
    {
        Waiting,
        Open,
        Closed
    };

    // Catches here so that one failing call neither stops the rest of the stored ones nor reaches
    // code that only wanted to log.
    static void Make(const std::function<void()>& call)
    {
        try
        {
            call();
        }
        catch (const std::exception& problem)
        {
            // Only to the console: the log would bring it back here.
            ReportError(std::string("The crash reporter failed: ") + problem.what());
        }
    }

    // Library calls are made while this is held. If one of them writes to the log, the listener
    // enters Pass again on the same thread, where a plain mutex would block forever.
    std::recursive_mutex mutex;
    Stage stage = Stage::Waiting;
    std::vector<std::function<void()>> waitingForInit;
};

/// Hears the log for as long as it lives.
class LogListener
{
public:
    // The handlers hold the gate by shared pointer, so it lives at least as long as they do.
    explicit LogListener(const std::shared_ptr<Gate>& gate)
        : errors(KVNLogger::onErrorLogged().Add(std::bind_front(&Gate::Log, gate))),
          warnings(KVNLogger::onWarningLogged().Add(std::bind_front(&Gate::Log, gate))),
          exceptions(KVNLogger::onExceptionLogged().Add(std::bind_front(&Gate::LogException, gate)))
    {
    }
    // A copy would remove the same handlers a second time.
    LogListener(const LogListener&) = delete;
    ~LogListener()
    {
        KVNLogger::onErrorLogged().Remove(errors);
        KVNLogger::onWarningLogged().Remove(warnings);
        KVNLogger::onExceptionLogged().Remove(exceptions);
    }

private:
    int errors, warnings, exceptions;
};

struct CrashReporter
{
    std::shared_ptr<Gate> gate = std::make_shared<Gate>();
    std::optional<LogListener> listener;
    Subscription consentRevoked;
};

CrashReporter& reporter()
{
    return Engine::instance().Service<CrashReporter>();
}
}  // namespace

void KVNFirebaseCrashlytics::Initialize()
{
    // On a repeated call emplace destroys the old listener first, which takes its handlers off the
    // log, so messages aren't passed on twice.
    reporter().listener.emplace(reporter().gate);
    reporter().consentRevoked = KVNUserDataRightsFlagHandler::instance().onConsentRevoked.Subscribe(Disable);
}

void KVNFirebaseCrashlytics::OnFirebaseInitialized()
{
    if (reporter().listener)
        reporter().gate->Open();
}

void KVNFirebaseCrashlytics::Disable()
{
    reporter().gate->Close();
}

void KVNFirebaseCrashlytics::Log(const std::string& text)
{
    reporter().gate->Log(text);
}

void KVNFirebaseCrashlytics::LogException(const std::exception& problem)
{
    reporter().gate->LogException(problem);
}

void KVNFirebaseCrashlytics::SetCustomKey(const std::string& key, const std::string& value)
{
    reporter().gate->Pass([key, value] { Crashlytics::SetCustomKey(key, value); });
}

#pragma once

#include <gmock/gmock.h>

#include "ConsoleWatch.h"
#include "Player.h"
#include "ads/KVNAdManager.h"
#include "device/Phone.h"
#include "device/services/RecordSink.h"

/// The game's managers without a board, on a phone with a network; notes what the maker's libraries are told.
struct WithAds : Player
{
    struct Record : RecordSink
    {
        bool Take(ServiceCall call) override
        {
            if (call.service == "Adwarden" || call.service == "EventService")
            {
                calls.push_back(std::string(call.call) + (call.name.empty() ? "" : " " + call.name));
                lastValues = call.values;
            }
            return true;
        }

        std::vector<std::string> calls;
        Columns lastValues;
    };

    WithAds()
    {
        Phone::instance().recordSink = record;
        engine.application().openOutside = [this](const std::string& address) { opened.push_back(address); };
    }

    void Start(std::string_view scenarios = "eager")
    {
        scenario.Choose(scenarios);
        Open("scenes/main.xml");
        Wait(0.2f);
        Told();
    }
    /// Since the last question.
    std::vector<std::string> Told() { return std::exchange(record->calls, {}); }
    /// A callback that adds a word to the story.
    KVNAdManager::Action Note(std::string word)
    {
        return [this, word] { story += word + " "; };
    }
    void WatchAndClose(float seconds = 2.2f)
    {
        Wait(seconds);
        Tap("fullScreenAd/close");
        Wait(0.2f);
    }
    static KVNAdManager& ads() { return *KVNAdManager::instance(); }

    AdScenario& scenario = Phone::instance().ads;
    std::shared_ptr<Record> record = std::make_shared<Record>();
    std::vector<std::string> opened;
    std::string story;
};

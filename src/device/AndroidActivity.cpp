/*
 * Turns calls on the activity into requests to the engine and lookups on the phone.
 */
#include "device/AndroidActivity.h"

#include "device/Phone.h"
#include "device/services/RecordSink.h"
#include "engine/Engine.h"

void AndroidActivity::moveTaskToBack()
{
    Engine::instance().application().GoToBackground();
}

std::string AndroidActivity::getFilesDir()
{
    return Phone::instance().filesDir;
}

bool AndroidActivity::startActivity(const std::string& packageName)
{
    if (!Phone::instance().installedApps.contains(packageName))
        return false;
    // The launch is only recorded; an app that isn't installed leaves no record.
    RecordCall("Activity", "startActivity", packageName);
    return true;
}

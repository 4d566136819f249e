#include "device/AndroidActivity.h"

#include "device/Phone.h"
#include "engine/Engine.h"
#include "engine/Settings.h"

int AndroidActivity::versionCode()
{
    return Settings::Int("versionCode");
}

void AndroidActivity::moveTaskToBack(bool)
{
    Engine::instance().application().GoToBackground();
}

std::string AndroidActivity::androidID()
{
    return {};
}

bool AndroidActivity::hasLaunchIntentForPackage(const std::string&)
{
    return false;
}

bool AndroidActivity::startActivity(const std::string&)
{
    return false;
}

bool AndroidVibrator::hasVibrator()
{
    return static_cast<bool>(Phone::instance().vibrate);
}

void AndroidVibrator::vibrate(std::int64_t milliseconds, int amplitude)
{
    if (hasVibrator())
        Phone::instance().vibrate(milliseconds, amplitude);
}

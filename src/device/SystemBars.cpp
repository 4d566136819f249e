/*
 * Simulates the room that on-screen buttons take, by giving the Screen facts with a larger bottom
 * inset.
 */
#include "device/SystemBars.h"

#include "device/Phone.h"
#include "engine/Engine.h"

namespace
{
constexpr float HEIGHT_IN_INCHES = 0.3f;

Screen::Facts& screenWithoutBars()
{
    static Screen::Facts facts;
    return facts;
}
}  // namespace

void SystemBars::SetScreen(const Screen::Facts& facts)
{
    screenWithoutBars() = facts;
}

void SystemBars::SetFullScreen(bool isFullScreen)
{
    Screen& screen = Engine::instance().screen();
    screen.isFullScreen = isFullScreen;
    if (!Phone::instance().hasSoftNavigationBar)
        return;
    // Starts from the facts without bars, so repeated calls don't add up. At 400 dots per inch the
    // inset becomes at least 120.
    Screen::Facts facts = screenWithoutBars();
    if (!isFullScreen)
        facts.bottomInset = std::max(facts.bottomInset, static_cast<int>(facts.dotsPerInch * HEIGHT_IN_INCHES));
    screen.BecomeDevice(facts);
}

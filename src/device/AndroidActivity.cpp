#include "device/AndroidActivity.h"

#include "engine/Engine.h"

void AndroidActivity::moveTaskToBack()
{
    Engine::instance().application().GoToBackground();
}

/*
 * Makes the control the current instance, starts the event service and registers the control as
 * its listener.
 */
#include "ads/library/ZQESControl.h"

ZQESControl::ZQESControl() : _ctrl(std::make_unique<Android2Client>())
{
    _instance = this;
}

ZQESControl::~ZQESControl()
{
    // With two controls alive the pointer names the later one, so destroying the earlier must
    // leave it alone.
    if (_instance == this)
        _instance = nullptr;
}

void ZQESControl::InitZQES(Text database, Text table, Text applicationName)
{
    _ctrl->InitZQES(database, table, applicationName);
    // Must follow the line above, since the client ignores a callback while it has no service.
    _ctrl->SetCallback(*this);
}

#pragma once

#include <string>

// What the game asks the phone, where the answer takes more than passing it on; the rest is in `device/`.

/// "1.2.0"
std::string GetAppVersion();

/// Whether the player is protected by European law. The default answers when nobody knows the country.
bool IsCountryInEU(bool useLocaleOnly, bool defaultReturn);

void OpenAppNotificationsPage();

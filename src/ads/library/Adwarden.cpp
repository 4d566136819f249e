/*
 * Chooses the client behind the ad library and records that the parameters have arrived.
 */
#include "ads/library/Adwarden.h"

#include "ads/library/AndroidAdwarden2Client.h"
#include "ads/library/InactiveClient.h"

std::unique_ptr<IAdwarden2Client> Adwarden2ClientFactory::getAdwarden2Client(IAdwarden2Listener& listener,
    const std::string& paramsName, AdwardenPlatforms platform, bool test, bool consent, bool gdpr)
{
    // Another platform or a missing library gets a client too, not null, so Adwarden can use it
    // unchecked.
    if (platform != AdwardenPlatforms::Android || !Adwarden2::isInstalled())
        return std::make_unique<InactiveClient>();
    return std::make_unique<AndroidAdwarden2Client>(listener, paramsName, test, consent, gdpr);
}

Adwarden::Adwarden(Text paramsName, AdwardenPlatforms platform, bool consent, bool gdpr)
    : Adwarden(paramsName, platform, /*test*/ false, consent, gdpr)
{
}

Adwarden::Adwarden(Text paramsName, AdwardenPlatforms platform, bool test, bool consent, bool gdpr)
    : adc(Adwarden2ClientFactory::getAdwarden2Client(*this, paramsName, platform, test, consent, gdpr))
{
}

std::string Adwarden::getZQXGlobalID()
{
    return AndroidAdwarden2Client::getZQXGlobalID();
}

void Adwarden::FireAdParamsReady()
{
    // Set before the event: whoever subscribes and then looks at the flag gets at least one of the
    // two. The other way round, a subscriber arriving between the steps would miss both.
    _areAdParamsReady = true;
    adParamsReady.Raise();
}

/*
 * Joins the website address from the settings with a fixed path and has the application open the
 * result.
 */
#include "core/privacy/KVNLegalPages.h"

#include "engine/Engine.h"
#include "engine/files/Settings.h"

namespace
{
void OpenPage(const char* path)
{
    std::string website = Settings::Text("websiteAddress");
    // One slash at the end is dropped, since each path brings its own.
    if (website.ends_with('/'))
        website.pop_back();
    Engine::instance().application().OpenAddress(website + path);
}
}  // namespace

void KVNLegalPages::ShowPrivacyPolicy()
{
    OpenPage("/privacy");
}

void KVNLegalPages::ShowTermsOfService()
{
    OpenPage("/terms-and-service");
}

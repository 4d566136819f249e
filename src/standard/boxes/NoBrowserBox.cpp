/*
 * Copies an address to the clipboard and shows it, shortened if long, in a box over the screen; a
 * box that is the current cover already just gets a new label.
 */
#include "standard/boxes/NoBrowserBox.h"

#include "engine/Engine.h"
#include "engine/basics/Text.h"
#include "engine/data/Fields.h"
#include "engine/data/Template.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(NoBrowserBox);

namespace
{
/// An e-mail's text is long and tells of the player. Where it goes will do.
std::string WithoutMail(const std::string& address)
{
    constexpr std::string_view MAIL = "mailto:";
    // For "mailto:abc?x" the '?' is at 10, so 10 - 7 = 3 characters are kept: "abc". Without a
    // '?', npos less 7 is still past the end, and substr takes all the rest.
    return address.starts_with(MAIL) ? address.substr(MAIL.size(), address.find('?') - MAIL.size()) : address;
}

std::string ShownPart(const std::string& address)
{
    constexpr std::size_t LONGEST = 200;
    // The limit counts bytes, so the cut can split a character; hence ToValidUtf8 before the
    // ellipsis.
    return address.size() > LONGEST ? ToValidUtf8(address.substr(0, LONGEST)) + "…" : address;
}
}  // namespace

void NoBrowserBox::DeclareFields(FieldList& fields)
{
    fields.Need("addressLabel", &NoBrowserBox::addressLabel);
    fields.AddOperation("Close", &NoBrowserBox::Close);
}

void NoBrowserBox::Show(const std::string& page)
{
    Engine& engine = Engine::instance();
    const std::string address = WithoutMail(page);
    engine.application().CopyToClipboard(address);
    auto box = dynamic_cast<NoBrowserBox*>(ScreenCover::current());
    if (!box)
    {
        box = &Template::Load("screens/box/no_browser.xml")->Instantiate(engine.world().root()).Need<NoBrowserBox>();
        box->foreground = &box->object();
        box->object().SetActive(true);
    }
    box->addressLabel->SetText(ShownPart(address));
}

void NoBrowserBox::Close()
{
    object().SetActive(false);
    object().Destroy();
}

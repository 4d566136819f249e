#include "standard/boxes/NoBrowserBox.h"

#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "engine/data/Template.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(NoBrowserBox);

void NoBrowserBox::DeclareFields(FieldList& fields)
{
    fields.Need("addressLabel", &NoBrowserBox::addressLabel);
    fields.AddOperation("Close", &NoBrowserBox::Close);
}

void NoBrowserBox::Show(const std::string& address)
{
    Engine& engine = Engine::instance();
    engine.application().CopyToClipboard(address);
    auto box = dynamic_cast<NoBrowserBox*>(ScreenCover::current());
    if (!box)
    {
        box = &Template::Load("screens/box/no_browser.xml")->Instantiate(engine.world().root()).Need<NoBrowserBox>();
        box->foreground = &box->object();
        box->object().SetActive(true);
    }
    box->addressLabel->SetText(address);
}

void NoBrowserBox::Close()
{
    object().SetActive(false);
    object().Destroy();
}

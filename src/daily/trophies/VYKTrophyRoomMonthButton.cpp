#include "daily/trophies/VYKTrophyRoomMonthButton.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "content/texts/MonthNames.h"
#include "core/time/KVNCalendar.h"
#include "daily/art/VYKTrophyMonthConfig.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "daily/trophies/VYKTrophyViewProxy.h"
#include "engine/controls/Button.h"
#include "engine/interface/Image.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(VYKTrophyRoomImageButton);
REGISTER_COMPONENT(VYKTrophyRoomProxyButton);

using TrophyType = VYKDailyChallengeTrophyType;

void VYKTrophyRoomMonthButton::DeclareFields(FieldList& fields)
{
    using Tile = VYKTrophyRoomMonthButton;
    fields.Need("button", &Tile::button);
    fields.Need("headerLabel", &Tile::headerLabel);
    fields.Need("countLabel", &Tile::countLabel);
    fields.Add("headerLabelColorSelected", &Tile::headerLabelColorSelected);
    fields.Add("headerLabelColorNotSelected", &Tile::headerLabelColorNotSelected);
    fields.Add("countLabelColorSelected", &Tile::countLabelColorSelected);
    fields.Add("countLabelColorNotSelected", &Tile::countLabelColorNotSelected);
    fields.Need("bgImage", &Tile::bgImage);
    fields.Need("bgSelected", &Tile::bgSelected);
    fields.Need("bgNotSelected", &Tile::bgNotSelected);
    fields.Add("noTrophySelected", &Tile::noTrophySelected);
    fields.Add("noTrophyNotSelected", &Tile::noTrophyNotSelected);
    fields.Add("trophyTintColorNotSelected", &Tile::trophyTintColorNotSelected);
    fields.AddOperation("MonthSelected", &Tile::MonthSelected);
}

void VYKTrophyRoomMonthButton::Init(KVNMonth month, KVNDateTime now)
{
    _month = month;
    currDateTime = now;
    object().name = NameOf(month);
    SetYear(now.year(), /*selected*/ static_cast<int>(month) == now.month());
}

void VYKTrophyRoomMonthButton::SetYear(int newYear, bool selected)
{
    // Year and selection are both stored before the refresh, which reads the one and draws from
    // the other.
    year = newYear;
    _selected = selected;
    UpdateInformation();
}

void VYKTrophyRoomMonthButton::SetSelected(bool selected)
{
    _selected = selected;
    UpdateView();
}

void VYKTrophyRoomMonthButton::SetItemMonthTileEnabled(bool enabled)
{
    _monthTileEnabled = enabled;
    button->SetInteractable(enabled);
    UpdateView();
}

void VYKTrophyRoomMonthButton::UpdateInformation()
{
    const VYKDailyChallengeManager& manager = *VYKDailyChallengeManager::instance();
    const KVNDateTime first = firstDay();
    completedDays = manager.GetNumCrownsEarnedInMonth(first);
    currTrophy = manager.GetTrophyTypeEarnedInMonth(first);

    // The earlier of the two dates counts, so a month stays visible when either the archives or
    // the playable range reach back to it.
    const KVNDateTime oldest =
        std::min(manager.archives().GetOldestMonth(), manager.GetFurthestPlayableDateInThePast());
    // This also redraws, so the crowns and the trophy must be fetched before it. On 15 March 2024
    // the tile of March passes, as its first day is not after today, while that of April does not.
    SetItemMonthTileEnabled(oldest <= first && first <= currDateTime);
    object().SetActive(_monthTileEnabled);
}

void VYKTrophyRoomMonthButton::UpdateView()
{
    bgImage->SetSprite(_selected ? bgSelected : bgNotSelected);
    UpdateLabels();
    UpdateTrophy();
}

void VYKTrophyRoomMonthButton::UpdateLabels()
{
    headerLabel->SetText(LocalizedMonthName(static_cast<int>(_month), /*titleCase*/ true));
    headerLabel->SetColor(_selected ? headerLabelColorSelected : headerLabelColorNotSelected);
    countLabel->SetText(
        Localized(LocKey::VYK_TROPHY_MONTH_TILE_CROWN_COUNT_FORMAT, completedDays, GetDaysInMonth(firstDay())));
    countLabel->SetColor(_selected ? countLabelColorSelected : countLabelColorNotSelected);
}

void VYKTrophyRoomMonthButton::UpdateTrophy()
{
    const bool hasTrophy = currTrophy != TrophyType::None;
    const Ref<SceneObject> standIn = _selected ? noTrophySelected : noTrophyNotSelected;
    for (const auto& picture : {noTrophySelected, noTrophyNotSelected})
        if (picture)
            picture->SetActive(!hasTrophy && picture == standIn);

    if (hasTrophy)
        ShowTrophy(currTrophy);
    else
        HideTrophyView();
}

void VYKTrophyRoomMonthButton::MonthSelected()
{
    // The tile marks itself before it reports the month. It does not know the other tiles, so
    // clearing the former selection is left to the callback.
    SetSelected(true);
    if (selectedCallback)
        selectedCallback(_month);
}

void VYKTrophyRoomImageButton::DeclareFields(FieldList& fields)
{
    VYKTrophyRoomMonthButton::DeclareFields(fields);
    fields.Need("trophyImage", &VYKTrophyRoomImageButton::trophyImage);
}

void VYKTrophyRoomImageButton::HideTrophyView()
{
    trophyImage->object().SetActive(false);
}

void VYKTrophyRoomImageButton::ShowTrophy(TrophyType trophy)
{
    trophyImage->object().SetActive(true);
    // Without a config the image is still shown, with the material it has.
    if (const Ref<VYKTrophyMonthConfig> config = VYKDailyChallengeManager::instance()->trophies)
        trophyImage->SetMaterial(config->GetMaterialForTrophyType(trophy));
}

void VYKTrophyRoomProxyButton::DeclareFields(FieldList& fields)
{
    VYKTrophyRoomMonthButton::DeclareFields(fields);
    fields.Need("trophyProxy", &VYKTrophyRoomProxyButton::trophyProxy);
}

void VYKTrophyRoomProxyButton::HideTrophyView()
{
    trophyProxy->object().SetActive(false);
}

void VYKTrophyRoomProxyButton::ShowTrophy(TrophyType trophy)
{
    trophyProxy->object().SetActive(true);
    // The tint comes last because the proxy applies it only to the trophy it holds at that moment.
    // This runs on every redraw, which is cheap as the tile's month stays the same and its trophy
    // is reused.
    trophyProxy->LoadTrophy(month(), trophy, /*isWreathVisible*/ true);
    trophyProxy->SetTintColor(selected() ? Color::white : trophyTintColorNotSelected);
}

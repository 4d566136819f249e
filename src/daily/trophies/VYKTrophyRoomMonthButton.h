#pragma once

#include <functional>

#include "core/time/KVNDateTime.h"
#include "core/time/KVNMonth.h"
#include "daily/archives/VYKDailyChallengeTrophyType.h"
#include "engine/pictures/Sprite.h"
#include "engine/scene/ComponentClass.h"

class Button;
class Image;
class Label;
class VYKTrophyViewProxy;

/// A month's tile in the trophy room: its name, its crowns and its trophy. It hides while its month lies before the
/// player's first one, or is still to come.
class VYKTrophyRoomMonthButton : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void Init(KVNMonth month, KVNDateTime now);
    void SetYear(int year, bool selected);
    void SetSelectedCallback(std::function<void(KVNMonth)> callback) { selectedCallback = std::move(callback); }

    KVNMonth month() const { return _month; }
    bool selected() const { return _selected; }
    void SetSelected(bool selected);
    bool itemMonthTileEnabled() const { return _monthTileEnabled; }
    void SetItemMonthTileEnabled(bool enabled);

    /// Asks the manager what the month has earned.
    void UpdateInformation();
    void UpdateView();
    /// What a tap does.
    void MonthSelected();

protected:
    virtual void HideTrophyView() = 0;
    virtual void ShowTrophy(VYKDailyChallengeTrophyType trophy) = 0;

    Color trophyTintColorNotSelected = Color::white;

private:
    KVNDateTime firstDay() const { return KVNDateTime(year, static_cast<int>(_month), 1); }
    void UpdateLabels();
    void UpdateTrophy();

    Ref<Button> button;
    Ref<Label> headerLabel, countLabel;
    Color headerLabelColorSelected = Color::white, headerLabelColorNotSelected = Color::white;
    Color countLabelColorSelected = Color::white, countLabelColorNotSelected = Color::white;
    Ref<Image> bgImage;
    SpritePtr bgSelected, bgNotSelected;
    /// May be missing, or one and the same.
    Ref<SceneObject> noTrophySelected, noTrophyNotSelected;

    int year = 1;
    KVNMonth _month = KVNMonth::January;
    bool _selected = false, _monthTileEnabled = true;
    int completedDays = 0;
    VYKDailyChallengeTrophyType currTrophy = VYKDailyChallengeTrophyType::None;
    KVNDateTime currDateTime;
    std::function<void(KVNMonth)> selectedCallback;
};

/// A tile with the same picture for every month, in the trophy's metal.
class VYKTrophyRoomImageButton : public VYKTrophyRoomMonthButton
{
public:
    static void DeclareFields(FieldList& fields);

protected:
    void HideTrophyView() override;
    void ShowTrophy(VYKDailyChallengeTrophyType trophy) override;

private:
    Ref<Image> trophyImage;
};

/// A tile with the month's own trophy.
class VYKTrophyRoomProxyButton : public VYKTrophyRoomMonthButton
{
public:
    static void DeclareFields(FieldList& fields);

protected:
    void HideTrophyView() override;
    void ShowTrophy(VYKDailyChallengeTrophyType trophy) override;

private:
    Ref<VYKTrophyViewProxy> trophyProxy;
};

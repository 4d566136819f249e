/*
 * Declares a source that looks up the player's progress on request and a component that draws it.
 * The source holds no values of its own, so one object can serve the headers of several screen
 * variants. The component knows it only through the interface and reads it anew on each reload.
 */
#pragma once

#include "content/texts/LocalizeText.h"
#include "engine/text/Label.h"
#include "presentation/widgets/KVNHorizontalFill.h"
#include "progression/bar/VYKIProgressionElementsDataSource.h"

/// What the event map tells of the player's title, level and XP.
class VYKSagaMapProgressionElementsDataSource : public VYKIProgressionElementsDataSource, public Referable
{
public:
    Phrase GetCurrentTitle() const override;
    unsigned GetXpSinceLevel() const override;
    unsigned GetXpToNextLevel() const override;
    unsigned GetCurrentLevel() const override;
    unsigned GetXpForLevel(unsigned playerLevel) const override;

    // Titles are picked elsewhere.
    bool IsTitlePopupVisible() const override { return false; }
    bool CanTitleBeChanged() const override { return false; }
    void SetTitlePopupVisible(bool) override {}
    void SetTitlesScrollPercent(float) override {}
    float GetTitlesScrollPercent() const override { return 0; }
};

/// Shows that in the map's header.
class VYKSagaMapProgressionElement : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void Init(const VYKIProgressionElementsDataSource& source);
    void ReloadViewData();

private:
    Ref<Label> textCurrentTitle;
    Ref<LocalizeText> barLvlLabel, barXPLabel;
    Ref<KVNHorizontalFill> sliderXP;
    // Refers to the object given to Init(), which the screen controller keeps as a plain member.
    Ref<const VYKIProgressionElementsDataSource> dataSource;
};

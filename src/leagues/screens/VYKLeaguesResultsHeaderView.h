#pragma once

#include <functional>

#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

class KVNSkribButton;
class Label;
class VYKLeaguesBadge;

/// What the header of a game's results shows after a league game.
class VYKLeaguesResultsHeaderContentView : public Component, public KVNIMultiLayoutElement
{
public:
    static void DeclareFields(FieldList& fields);

    /// Emblem and name of the tier in which the game was played.
    void Populate();
    void SetSubHeader(const Phrase& text);
    const KVNLayout& layoutType() const override { return _layoutType; }

private:
    KVNLayout _layoutType;
    Ref<Label> leaguesHeaderLabel, leaguesSubHeaderLabel;
    Ref<VYKLeaguesBadge> leaguesBadge;
};

/// The header of a game's results. After a league game it speaks of the tier.
class VYKLeaguesResultsHeaderView : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// The callback hears whether the left arrow was pressed.
    void Populate(std::function<void(bool isLeft)> onArrowDownAction);
    void SetHeaderLabel(const Phrase& text);
    /// Of the two arrows the other one stays.
    void SetArrowButtonInteraction(bool isLeftButtonPressed);
    void ControllerSwitchPage(bool isLeftButtonPressed);

    void DoCreate() override;

private:
    Ref<SceneObject> defaultHeaderContent;
    Ref<Label> headerLabel;
    Ref<VYKLeaguesResultsHeaderContentView> leaguesHeaderContent;
    /// Both or none.
    Ref<KVNSkribButton> leftArrowButton, rightArrowButton;
    std::function<void(bool isLeft)> onArrowDownAction;
};

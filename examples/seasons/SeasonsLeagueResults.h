/*
 * Declares the popup for the result of a league game, together with the controls that each of its
 * layouts must supply.
 */
#pragma once

#include "engine/interface/Image.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"

class Button;
class Label;
class VYKLeaguesResultsHeaderView;

class SeasonsLeagueResultsElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    Ref<VYKLeaguesResultsHeaderView> header;
    Ref<Image> pointsBadge;
    Ref<Label> points;
    Ref<Button> next;
};

/// What a league game has brought. From here the points fly to the standings.
class SeasonsLeagueResults : public KVNMultiLayoutPopup<SeasonsLeagueResultsElements>
{
public:
    // The callback must not be empty, as it is called without a test when the view is dismissed.
    void Show(bool isWon, int points, std::function<void()> onLeft);

    void Close() override;
    void ViewWasDismissed() override;

private:
    // Kept from Show until Close passes it to the tally badge.
    int pointsWon = 0;
    std::function<void()> whenLeft;
};

#pragma once

#include <functional>
#include <vector>

#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "standard/results/VYKResultsElementsRow.h"

class KVNHotSwapImage;
class KVNImageFlasher;
class KVNSkribButton;

/// What a results screen may show for the game that has ended.
enum class VYKResultIcons
{
    Stars,
    Crown,
    JeweledCrown,
    MultiplayerGameLost
};

/// One variant of the results screen. Whatever its file doesn't name is left out.
class VYKResultsElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    virtual void Init(std::function<void()> onButtonOne, std::function<void()> onButtonTwo);

    void SetHeaderText(const Phrase& text);
    void SetSubHeaderText(const Phrase& text, bool isNewHighScore);
    void SetInfoText(const Phrase& text);
    void InsertTableEntries(const VYKResultsData& data);
    void SetButtonTexts(const Phrase& textOne, const Phrase& textTwo);
    void SetResultIcon(VYKResultIcons icon);
    virtual void SetNextDealButtonFlashing(bool isFlashing);

    /// The leaderboard follows the other contents.
    void PlaceLeaderboard();
    /// Makes room for a tray of that height; with 0 the contents go back to where the file has them.
    virtual void AdjustResultsScreenPositionForCrossPromoTray(float trayHeight);

    void DoCreate() override;

    // For games with leaderboards, which show and fill them.
    Ref<SceneObject> leaderboardContainer;
    Ref<KVNSkribButton> leaderboardButton;
    Ref<KVNHotSwapImage> leaderboardButtonView;

private:
    Ref<Label> headerLabel, subHeaderLabel, leaderboardSubheaderLabel;
    Ref<SceneObject> subHeaderParentObject;
    std::vector<Ref<Label>> subHeaderLabelsBlue;
    Ref<UIRect> contentsContainer;
    float contentsAtRest = 0;
    Ref<Label> leftColumnTitle, rightColumnTitle;
    std::vector<Ref<VYKResultsElementsRow>> resultRows;
    Ref<KVNSkribButton> buttonOne, buttonTwo;
    /// The second button's own when none is named.
    Ref<KVNImageFlasher> nextDealFlasher;
    /// In the order of `VYKResultIcons`.
    std::vector<Ref<SceneObject>> resultIcons;
};

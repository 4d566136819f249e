#include "board/NimbrelGameView.h"

#include "board/cats/NimbrelCatManager.h"
#include "board/playfield/NimbrelDepths.h"
#include "board/playfield/NimbrelIPlayfieldPanels.h"
#include "content/NimbrelUserSettings.h"
#include "core/app/KVNAppManager.h"
#include "core/app/KVNAppScreenManager.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(NimbrelGameView);

using CatStatus = NimbrelGameModel::CatStatus;

void NimbrelGameView::DeclareFields(FieldList& fields)
{
    fields.Add("gameCamera", &NimbrelGameView::gameCamera);
    fields.Add("gameBackground", &NimbrelGameView::gameBackground);
    fields.Add("board", &NimbrelGameView::board);
    fields.Add("catBar", &NimbrelGameView::catBar);
    fields.Add("catBarShareUpright", &NimbrelGameView::catBarShareUpright);
    fields.Add("catBarShareSideways", &NimbrelGameView::catBarShareSideways);
    fields.Add("animationParameters", &NimbrelGameView::_animationParameters);
}

void NimbrelGameViewAnimParameters::DeclareFields(FieldList& fields)
{
    fields.Add("flashDuration", &NimbrelGameViewAnimParameters::flashDuration);
    fields.Add("flashEasing", &NimbrelGameViewAnimParameters::flashEasing);
}

void NimbrelGameView::InitializeVisuals()
{
    catBar->InitializeCatBar(*NimbrelCatManager::instance()->catDataDefinitions());
    const Screen& screen = Engine::instance().screen();
    HandleScreenSizeChanged(screen.width(), screen.height());
    KVNAppScreenManager::instance()->onScreenSizeChanged.Subscribe(this, &NimbrelGameView::HandleScreenSizeChanged);
    frameRateBlocker = KVNAppManager::instance()->frameRateLimiter().AddFrameRateLimiterBlocker(
        [this] { return InvalidStateFrameRateBlocker(); });
}

void NimbrelGameView::HandleScreenSizeChanged(int width, int height)
{
    StopAllGameViewAnimations();
    LayOutRects(width, height);
    gameBackground->Cover({0, 0, NimbrelDepths::BACKGROUND_Z_DEPTH}, fullWorldRect.size());
    catBar->ResizeWithRect(fullWorldRect, catBarRect);
    board->ResizeWithRect(gameBoardRect);
    PositionCatsImmediately();
}

void NimbrelGameView::HandleHandednessChanged()
{
    const Screen& screen = Engine::instance().screen();
    HandleScreenSizeChanged(screen.width(), screen.height());
}

void NimbrelGameView::LayOutRects(int width, int height)
{
    const float screenWidth = static_cast<float>(width), screenHeight = static_cast<float>(height);
    gameCamera->orthographicSize = screenHeight / 2;
    fullWorldRect = {-screenWidth / 2, -screenHeight / 2, screenWidth, screenHeight};

    const KVNUIManager& ui = *KVNUIManager::instance();
    const auto& panels = dynamic_cast<const NimbrelIPlayfieldPanels&>(ui);
    const float pixelsPerUnit = screenHeight / ui.GetCanvasSize().y;
    safeAreaWorldRect = Rect::FromEdges(fullWorldRect.xMin() + panels.GetLeftPanelSize() * pixelsPerUnit,
        fullWorldRect.yMin() + panels.GetBottomPanelSize() * pixelsPerUnit,
        fullWorldRect.xMax() - panels.GetRightPanelSize() * pixelsPerUnit,
        fullWorldRect.yMax() - panels.GetTopPanelSize() * pixelsPerUnit);

    catBarRect = gameBoardRect = safeAreaWorldRect;
    if (height >= width)
    {
        catBarRect.SetYMax(safeAreaWorldRect.yMin() + safeAreaWorldRect.height * catBarShareUpright);
        gameBoardRect.SetYMin(catBarRect.yMax());
        return;
    }
    const float barWidth = safeAreaWorldRect.width * catBarShareSideways;
    if (NimbrelUserSettings::instance().handednessPreference == KVNHandedness::Right)
    {
        catBarRect.SetXMin(safeAreaWorldRect.xMax() - barWidth);
        gameBoardRect.SetXMax(catBarRect.xMin());
    }
    else
    {
        catBarRect.SetXMax(safeAreaWorldRect.xMin() + barWidth);
        gameBoardRect.SetXMin(catBarRect.xMax());
    }
}

void NimbrelGameView::RenderForGameModel(std::shared_ptr<const NimbrelGameModel> model)
{
    gameModel = std::move(model);
    RenderBoard(*gameModel->board());
}

void NimbrelGameView::RenderBoard(const Board& newBoard)
{
    const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance();
    for (const Ref<NimbrelSkinController>& cat : std::exchange(_activeCats, {}))
        cats->ReturnCat(cat);
    for (const Board::BoardSolutionCatPosition& entry : newBoard.cats)
    {
        const Ref<NimbrelSkinController> cat = cats->FetchCat(entry.type);
        cat->SetCatIndex(static_cast<int>(_activeCats.size()));
        _activeCats.push_back(cat);
    }

    board->RenderVisualsForBoard(newBoard);
    catBar->RenderVisualsForBar(newBoard);
    PositionCatsImmediately();
    _isBoardVisible = true;
}

void NimbrelGameView::PositionCatsImmediately()
{
    if (_activeCats.empty())
        return;
    PrepareCats();
    for (int catIndex = 0; catIndex < static_cast<int>(_activeCats.size()); ++catIndex)
        PositionCat(catIndex);
    PlayCorrectIdleAnimationForAllCats();
}

/// Those in the bar are drawn for the board too, so that they are sharp when they are lifted.
void NimbrelGameView::PrepareCats()
{
    std::vector<CatDefinition::CatType> types;
    for (const Ref<NimbrelSkinController>& cat : _activeCats)
        types.push_back(cat->catType());
    NimbrelCatManager::instance()->PrepareCats(types, GetCatBoardScale().x);
}

void NimbrelGameView::PositionCat(int catIndex)
{
    StopAnimationsOnCat(catIndex);
    const NimbrelGameModel::CatPosition& position = gameModel->catPositions().at(static_cast<std::size_t>(catIndex));
    SceneObject& cat = _activeCats[static_cast<std::size_t>(catIndex)]->object();
    if (position.isInBar)
    {
        cat.SetPosition(GetWorldPositionForCatBarCell(catIndex));
        cat.SetLocalScale(GetCatBarCellScale());
    }
    else
    {
        cat.SetPosition(
            GetWorldPositionForBoardCell(position.xCoord, position.yCoord, GetCatZDepthFromZCoord(position.zCoord)));
        cat.SetLocalScale(GetCatBoardScale());
    }
    catBar->SetCatBarSilhouetteVisible(catIndex, !position.isInBar);
}

void NimbrelGameView::UpdateCatZPositions()
{
    for (std::size_t catIndex = 0; catIndex < _activeCats.size(); ++catIndex)
    {
        const NimbrelGameModel::CatPosition& position = gameModel->catPositions().at(catIndex);
        SceneObject& cat = _activeCats[catIndex]->object();
        if (!position.isInBar)
            cat.SetPosition(Vector3(Vector2(cat.position()), GetCatZDepthFromZCoord(position.zCoord)));
    }
}

Vector3 NimbrelGameView::GetWorldPositionForBoardCell(int x, int y, float depth) const
{
    return board->GetTopLeftWorldPositionForCell(x, y, depth);
}

Vector3 NimbrelGameView::GetWorldPositionForCatBarCell(int catIndex) const
{
    const CatDefinition::CatType type = _activeCats.at(static_cast<std::size_t>(catIndex))->catType();
    const CatDefinition& definition = NimbrelCatManager::instance()->catDataDefinitions()->GetDefinitionForType(type);
    return catBar->GetWorldPositionForCatInBarCell(catIndex, definition, NimbrelDepths::CAT_STANDARD_Z);
}

void NimbrelGameView::DoUpdate(KVNTimeVals timeVals)
{
    if (secondsSinceInvalidState)
        *secondsSinceInvalidState += timeVals.deltaGameTime;

    if (const auto flow = flowAnimation)
        flow->UpdateAnim(timeVals);
    else
        for (const auto& animation : std::vector(catAnimations))
            animation->UpdateAnim(timeVals);

    for (const Ref<NimbrelSkinController>& cat : _activeCats)
        cat->DoUpdate(timeVals);
}

void NimbrelGameView::StopAllGameViewAnimations()
{
    // Their completions may start others, which stay.
    for (const auto& animation : std::exchange(catAnimations, {}))
        animation->ForceToEnd();
    if (const auto flow = std::exchange(flowAnimation, nullptr))
        flow->ForceToEnd();
}

void NimbrelGameView::StopAnimationsOnCat(int catIndex)
{
    const Ref<NimbrelSkinController> cat = _activeCats.at(static_cast<std::size_t>(catIndex));
    for (const auto& animation : std::vector(catAnimations))
        animation->StopAnimatingCat(*cat);
}

CatStatus NimbrelGameView::GetVisualStatusForCat(int catIndex) const
{
    return gameModel->GetCatStatus(catIndex);
}

void NimbrelGameView::PlayCorrectIdleAnimationForAllCats()
{
    bool wasAngry = false, isAngry = false;
    for (std::size_t catIndex = 0; catIndex < _activeCats.size(); ++catIndex)
    {
        wasAngry |= _activeCats[catIndex]->activeAnimation() == CatAnimationState::Angry;
        PlayCorrectIdleAnimationForCat(static_cast<int>(catIndex));
        isAngry |= GetVisualStatusForCat(static_cast<int>(catIndex)) == CatStatus::InvalidPosition;
    }
    if (isAngry && !wasAngry)
        secondsSinceInvalidState = 0;
    else if (wasAngry && !isAngry)
        secondsSinceInvalidState.reset();
}

void NimbrelGameView::PlayCorrectIdleAnimationForCat(int catIndex)
{
    const Ref<NimbrelSkinController> cat = _activeCats[static_cast<std::size_t>(catIndex)];
    switch (GetVisualStatusForCat(catIndex))
    {
    case CatStatus::InBar:
        return cat->SetIdleCatStatus();
    case CatStatus::InvalidPosition:
        return cat->SetAngryCatStatus();
    case CatStatus::ValidPosition:
        break;
    }

    switch (cat->activeAnimation())
    {
    case CatAnimationState::Happy:
        return;
    case CatAnimationState::Angry:
    case CatAnimationState::Placed:
        return cat->SetHappyCatStatus(/*loop*/ false,
            [cat](const std::string&)
            {
                if (cat)
                    cat->SetNeutralCatStatus();
            });
    default:
        return cat->SetNeutralCatStatus();
    }
}

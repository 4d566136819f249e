/*
 * Shows one skin at a time, as a still picture or as a moving figure, and a loading indicator
 * while it is awaited. Each new wish first calls Clear, which raises the request number; an answer
 * carrying an older number is dropped, so the latest wish wins whatever order the answers come in.
 * Show and ShowFigure call Clear as well, so a request is answered only once. DoFrame runs the
 * clock that brings the indicator up.
 */
#include "progression/skins/NimbrelSkinImage.h"

#include "board/cats/NimbrelCatManager.h"
#include "core/app/KVNAppManager.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "engine/drawing/Renderer.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/UIRect.h"
#include "presentation/layouts/ScaleToFit.h"

REGISTER_COMPONENT(NimbrelSkinImage);

namespace
{
Vector2 CellsOf(CatDefinition::CatType type)
{
    const CatDefinitionCollection& definitions = *NimbrelCatManager::instance()->catDataDefinitions();
    const KVN2DBoolArray& shape = definitions.GetDefinitionForType(CatDefinition::GetBaseCatType(type)).shape();
    return Vector2(shape.width(), shape.height());
}
}  // namespace

void NimbrelSkinImage::DeclareFields(FieldList& fields)
{
    fields.Need("catSkinTexture", &NimbrelSkinImage::catSkinTexture);
    fields.Need("loadingIndicator", &NimbrelSkinImage::loadingIndicator);
    fields.Need("placeholder", &NimbrelSkinImage::placeholder);
}

void NimbrelSkinImage::ShowPreview(CatType type, const NimbrelCatSkinDefinition& skin)
{
    // AwaitPicture runs before the call it is an argument of, so a picture delivered at once is
    // not cleared away again.
    NimbrelCatManager::instance()->GetSkinPreviewImage(type, skin, /*loadAsynchronously*/ true, AwaitPicture());
}

void NimbrelSkinImage::ShowCheering(
    CatType type, const NimbrelCatSkinDefinition& skin, std::function<void(float headX)> onCome)
{
    Clear();
    SetLoadingIndicatorVisibility(true);
    // The number is captured after Clear has raised it; captured earlier, it would never match.
    NimbrelCatManager::GetSkinRig(
        skin, WhileAlive(this,
                  [this, request = request, type, onCome = std::move(onCome)](std::shared_ptr<const Rig> rig)
                  {
                      if (this->request != request)
                          return;
                      ShowFigure(type, std::move(rig));
                      // A missing rig leaves no figure but the placeholder, and then onCome is not
                      // called.
                      if (figure && onCome)
                          onCome(HeadX());
                  }));
}

void NimbrelSkinImage::ShowLocked(CatType type, NimbrelCatSkinDefinition::SkinType skinType)
{
    NimbrelCatManager::instance()->GetLockedSkinImage(type, skinType, AwaitPicture());
}

void NimbrelSkinImage::Clear()
{
    ++request;
    picture = nullptr;
    if (const Ref<RigPlayer> former = std::exchange(figure, nullptr))
    {
        // Hidden first, so that its disappearance does not hang on when Destroy takes effect.
        former->object().SetActive(false);
        former->object().Destroy();
    }
    catSkinTexture->SetSprite(nullptr);
    SetLoadingIndicatorVisibility(false);
}

// Showing only starts the clock: the indicator itself stays off until DoFrame finds the wait long
// enough, so quick loads do not make it flash.
void NimbrelSkinImage::SetLoadingIndicatorVisibility(bool show)
{
    catSkinTexture->SetEnabled(!show && catSkinTexture->sprite());
    if (figure)
        figure->object().SetActive(!show);
    loadingIndicator->SetActive(false);
    secondsWaited = show ? std::optional(0.0f) : std::nullopt;
}

NimbrelCatManager::PictureCallback NimbrelSkinImage::AwaitPicture()
{
    Clear();
    SetLoadingIndicatorVisibility(true);
    return WhileAlive(this,
        [this, request = request](CatType, KVNAssetPtr<Texture> loaded)
        {
            if (this->request == request)
                Show(std::move(loaded));
        });
}

void NimbrelSkinImage::Show(KVNAssetPtr<Texture> loaded)
{
    // Must come before the new picture is stored, since it empties that field.
    Clear();
    picture = std::move(loaded);
    // A picture that failed to load, or the null that ShowFigure passes for a missing rig, becomes
    // the placeholder.
    catSkinTexture->SetSprite(picture && picture->asset() ? Sprite::Of(picture->asset()) : placeholder);
    catSkinTexture->SetEnabled(true);
}

void NimbrelSkinImage::ShowFigure(CatType type, std::shared_ptr<const Rig> rig)
{
    if (!rig)
        return Show(nullptr);

    Clear();
    // The cells and the rig have to be in place before FitFigure, which measures by the one and
    // prepares the sheet of the other.
    figureCells = CellsOf(type);
    SceneObject& made = catSkinTexture->object().AddChild("figure");
    made.AddComponent<MeshRenderer>();
    figure = made.AddComponent<RigPlayer>();
    figure->SetRig(std::move(rig));
    FitFigure();
    PlayMood(0);
}

/// Where its picture would be. A figure hangs from its top left corner.
void NimbrelSkinImage::FitFigure()
{
    if (!figure)
        return;
    const UIRect& frame = catSkinTexture->rect();
    const float cell = CellSizeFor(figureCells);
    figure->object().SetLocalScale({cell, cell, 1});
    // With the pivot in the middle, 3 by 2 cells of size 40 put the corner at (-60, 40), which
    // centres the figure on the pivot.
    figure->object().SetLocalPosition({(Vector2(0, 1) - frame.pivot()) * figureCells * cell, 0});
    PrepareFigure(cell);
}

// Measured from the middle of the figure: a face pivot at 1 in a piece 4 cells wide, with cells of
// 30, gives (1 - 2) * 30 = -30. Without a part named "face" it is 0, the middle. Needs a figure.
float NimbrelSkinImage::HeadX() const
{
    const std::vector<Rig::Part>& parts = figure->rig()->parts;
    const auto head = std::ranges::find(parts, "face", &Rig::Part::name);
    return head == parts.end() ? 0 : (head->pivot.x - figureCells.x / 2) * CellSizeFor(figureCells);
}

/// Its sheet was drawn for the board, and is not drawn anew by itself for as long as it hops.
void NimbrelSkinImage::PrepareFigure(float cellSize) const
{
    Renderer* renderer = Engine::instance().renderer();
    const auto* canvas = GetComponentInParents<Canvas>();
    if (!renderer || !canvas)
        return;
    const auto* fit = GetComponentInParents<ScaleToFit>();
    // Both scales count: a cell of 40 under a canvas factor of 2 and a fit of 0.5 covers 40
    // pixels.
    const float pixelsPerCell = cellSize * canvas->scaleFactor() * (fit ? fit->scale() : 1);
    const Rig& rig = *figure->rig();
    renderer->Prepare(*rig.material->mainTexture, rig.sheetSize * pixelsPerCell);
}

Vector2 NimbrelSkinImage::SizeOf(CatType type) const
{
    const Vector2 cells = CellsOf(type);
    return cells * CellSizeFor(cells);
}

float NimbrelSkinImage::CellSizeFor(Vector2 cells) const
{
    // The tighter direction decides, which keeps cells square and the piece inside the frame: 300
    // by 200 for 3 by 1 cells allows 100 and 200, so 100.
    const Vector2 fitting = catSkinTexture->rect().size() / cells;
    return std::min(fitting.x, fitting.y);
}

// Each mood starts the next when it ends, and the last one loops. If one cannot be played, the
// chain stops there.
void NimbrelSkinImage::PlayMood(std::size_t index)
{
    constexpr std::array MOODS{"Cat_Cheer", "Cat_Cheer", "Cat_Content"};
    const bool isLast = index + 1 == MOODS.size();
    const auto playing = figure->Play(MOODS[index], /*isLooping*/ isLast);
    if (!playing || isLast)
        return;
    // Asked for anew with each mood that ends, for just its length; the looping one does not ask.
    KVNAppManager::instance()->frameRateLimiter().ResetTimer(playing->duration);
    playing->onCompleted = WhileAlive(this, [this, index] { PlayMood(index + 1); });
}

void NimbrelSkinImage::DoFrame(float deltaTime)
{
    constexpr float DEGREES_A_SECOND = -180;
    // Time is added only during a wait, also on the frames that return here.
    if (!secondsWaited || (*secondsWaited += deltaTime) < LOADING_SHOW_MIN)
        return;
    loadingIndicator->SetActive(true);
    // Counted from the moment it appears, so it starts upright and stands at -90 degrees half a
    // second later.
    loadingIndicator->SetLocalEulerAngles({0, 0, DEGREES_A_SECOND * (*secondsWaited - LOADING_SHOW_MIN)});
}

/*
 * Turns the tray's pixel rectangle into canvas units and stretches this object's rectangle from
 * there to the safe area's edge.
 */
#include "game/win/NimbrelTrayStage.h"

#include "board/NimbrelGameView.h"
#include "engine/interface/UIRect.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(NimbrelTrayStage);

void NimbrelTrayStage::CoverTray()
{
    const Ref<NimbrelGameView> view = NimbrelGameView::instance();
    if (!view)
        return;

    // The view counts in pixels from the middle of the screen.
    const KVNUIManager& ui = *KVNUIManager::instance();
    const Rect pixels = view->GetRectForCatBar();
    const Vector2 canvas = ui.GetCanvasSize();
    // Dividing by the scale gives canvas units, and half the canvas moves the origin from the
    // middle to the corner: x = -1000 at scale 2 on a canvas 1000 wide gives 0.
    const Vector2 min = pixels.position() / ui.GetCanvasScaleFactor() + canvas / 2.0f;
    const Vector2 max = min + pixels.size() / ui.GetCanvasScaleFactor();

    Rect stage = ui.GetSafeAreaInUISpace();
    if (canvas.y >= canvas.x)
        stage.SetYMax(max.y);
    else if (pixels.center().x > 0)
        stage.SetXMin(min.x);
    else
        stage.SetXMax(max.x);
    // The second offset counts from the canvas's far corner: a stage ending at 950 of 1000 gives
    // -50.
    rect().SetOffsets(stage.position(), stage.position() + stage.size() - canvas);
}

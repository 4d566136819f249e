/*
 * Turns insets given as shares of the screen into a rectangle in pixels. The screen manager's
 * orientation decides whether the portrait or the landscape insets are used.
 */
#include "presentation/layouts/KVNDebugSafeAreaInsets.h"

#include "core/app/KVNAppScreenManager.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"

void KVNDebugSafeAreaInsets::DeclareFields(FieldList& fields)
{
    using Self = KVNDebugSafeAreaInsets;
    fields.Add("enabled", &Self::enabled);
    fields.Add("safeAreaType", &Self::safeAreaType);
    fields.Add("inverted", &Self::inverted);
    fields.Add("portraitLeft", &Self::portraitLeft);
    fields.Add("portraitTop", &Self::portraitTop);
    fields.Add("portraitRight", &Self::portraitRight);
    fields.Add("portraitBottom", &Self::portraitBottom);
    fields.Add("landscapeLeft", &Self::landscapeLeft);
    fields.Add("landscapeTop", &Self::landscapeTop);
    fields.Add("landscapeRight", &Self::landscapeRight);
    fields.Add("landscapeBottom", &Self::landscapeBottom);
}

Rect KVNDebugSafeAreaInsets::GetCurrSafeAreaRect() const
{
    const Vector2 screen(Engine::instance().screen().width(), Engine::instance().screen().height());
    if (!enabled)
        return {0, 0, screen.x, screen.y};
    const bool isPortrait = KVNAppScreenManager::instance()->isPortrait();
    // The margins at the left and at the bottom, in pixels.
    const Vector2 lowerLeft =
        screen * (isPortrait ? Vector2(portraitLeft, portraitBottom) : Vector2(landscapeLeft, landscapeBottom));
    // Margins as well, counted inwards from the right and the top edge, and not the position of a
    // corner.
    const Vector2 upperRight =
        screen * (isPortrait ? Vector2(portraitRight, portraitTop) : Vector2(landscapeRight, landscapeTop));
    // On a screen of 1000 by 2000 held upright, with 0.05 at the bottom, 0.1 at the top and
    // nothing at the sides, the margins are 100 and 200, which gives {0, 100, 1000, 1700}.
    return {lowerLeft.x, lowerLeft.y, screen.x - lowerLeft.x - upperRight.x, screen.y - lowerLeft.y - upperRight.y};
}

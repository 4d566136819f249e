/*
 * Lays the cat bar's panel and trim along one edge of the screen and tells the caller how the room
 * is shared out. Upright, the bar lies at the bottom; sideways, at the side of the preferred hand.
 * The layout is chosen afresh in each call, so ResizeWithRect must run again once the screen turns
 * or the hand changes.
 */
#include "board/playfield/NimbrelCatBarBackground.h"

#include "board/playfield/NimbrelDepths.h"
#include "content/NimbrelUserSettings.h"
#include "core/app/KVNAppScreenManager.h"
#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(NimbrelCatBarBackground);

using namespace NimbrelDepths;

void NimbrelCatBarBackground::DeclareFields(FieldList& fields)
{
    fields.Need("panel", &NimbrelCatBarBackground::panel);
    fields.Need("uprightTrim", &NimbrelCatBarBackground::uprightTrim);
    fields.Need("sidewaysTrim", &NimbrelCatBarBackground::sidewaysTrim);
}

NimbrelCatBarBackground::Rooms NimbrelCatBarBackground::ResizeWithRect(Rect fullRect, Rect rectToFill)
{
    const bool isSideways = KVNAppScreenManager::instance()->isLandscape();
    uprightTrim->object().SetActive(!isSideways);
    sidewaysTrim->object().SetActive(isSideways);
    const Ref<NimbrelTiledSurface>& trim = isSideways ? sidewaysTrim : uprightTrim;
    const float trimHeight = trim->tileSize().y;
    Rect inner = rectToFill, beside = fullRect;

    if (!isSideways)
    {
        inner.SetYMax(rectToFill.yMax() - trimHeight);
        // With fullRect from y -10 to 10, rectToFill ending at -4 and a trim of 1, inner ends at
        // -5: the panel is 5 high around -7.5, and the trim lies around -4.5. The x of 0 needs a
        // fullRect that is centred there.
        const float height = inner.yMax() - fullRect.yMin();
        trim->Cover({0, inner.yMax() + trimHeight / 2, CAT_BAR_TRIM_Z_DEPTH}, {fullRect.width, trimHeight});
        panel->Cover({0, fullRect.yMin() + height / 2, CAT_BAR_BG_Z_DEPTH}, {fullRect.width, height});
        // This room begins where the panel ends, so it includes the strip that the trim covers.
        beside.SetYMin(inner.yMax());
        return {inner, beside};
    }

    // Sideways both lie turned, so that the trim looks towards the board. On the left it is mirrored too, or its cats
    // would stand on their heads.
    const bool isOnTheRight = NimbrelUserSettings::instance().handednessPreference == KVNHandedness::Right;
    trim->object().SetLocalScale({isOnTheRight ? 1 : -1, 1, 1});
    if (isOnTheRight)
    {
        inner.SetXMin(rectToFill.xMin() + trimHeight);
        const float width = fullRect.xMax() - inner.xMin();
        // Cover takes the size as it is before the turn, hence the screen's height comes first.
        trim->Cover({inner.xMin() - trimHeight / 2, 0, CAT_BAR_TRIM_Z_DEPTH}, {fullRect.height, trimHeight}, 90);
        panel->Cover({fullRect.xMax() - width / 2, 0, CAT_BAR_BG_Z_DEPTH}, {fullRect.height, width}, 90);
        beside.SetXMax(inner.xMin());
    }
    else
    {
        inner.SetXMax(rectToFill.xMax() - trimHeight);
        const float width = inner.xMax() - fullRect.xMin();
        trim->Cover({inner.xMax() + trimHeight / 2, 0, CAT_BAR_TRIM_Z_DEPTH}, {fullRect.height, trimHeight}, 270);
        panel->Cover({fullRect.xMin() + width / 2, 0, CAT_BAR_BG_Z_DEPTH}, {fullRect.height, width}, 90);
        beside.SetXMin(inner.xMax());
    }
    return {inner, beside};
}

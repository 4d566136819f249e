#pragma once

#include <functional>

#include "content/loading/KVNAsset.h"
#include "engine/pictures/Texture.h"
#include "engine/text/Phrase.h"

/// What one toast says and does. Each kind of toast is a class derived from it.
struct VYKToastBaseConfig
{
    using Callback = std::function<void()>;

    VYKToastBaseConfig(Phrase text, KVNAssetPtr<Texture> icon, float showDuration)
        : text(std::move(text)), icon(std::move(icon)), showDuration(showDuration)
    {
    }
    /// However a toast ends, also unseen, its icon goes with it.
    virtual ~VYKToastBaseConfig() { KVNAssetExtensions::UnloadSafely(icon); }
    /// One that isn't when its turn comes is passed over.
    virtual bool IsStillValid() const { return true; }

    Phrase text;
    /// May be missing.
    KVNAssetPtr<Texture> icon;
    /// Seconds between its way in and its way out.
    float showDuration;

    Callback showingCallback, tappedCallback, dismissedCallback;
    bool shouldUnderlineTextIfTappable = true;
    bool canBeDismissedEarly = true;
    /// Its height above the screen's lower edge once the device was turned; 0 for where the layout puts it.
    float portraitYPosition = 0, landscapeYPosition = 0;
    /// For views that place themselves; the plain one doesn't read them.
    float portraitXPosition = 0, landscapeXPosition = 0;
};

#pragma once

#include "presentation/layouts/KVNMultiLayoutElement.h"

class Button;
class Image;
class Label;
struct VYKToastBaseConfig;

/// A toast in one layout.
class VYKToastElements : public Component, public KVNIMultiLayoutElement
{
public:
    static void DeclareFields(FieldList& fields);

    const KVNLayout& layoutType() const override { return _layoutType; }

    void ConfigToast(const VYKToastBaseConfig& config);
    /// From 0, unseen below the screen, to 1, in its place.
    void ShowPresence(float presence);

private:
    void SetToastText(const VYKToastBaseConfig& config);
    void SetToastImage(const VYKToastBaseConfig& config);
    float GetDesiredYPos() const;

    KVNLayout _layoutType;
    /// The toast's body, with a `CanvasGroup`. It stands on the lower edge.
    Ref<Button> clickableArea;
    // Each may be missing.
    Ref<Label> toastLabel;
    Ref<Image> toastIcon;
    /// Above the unsafe margin.
    float defaultToastYPos = 600, defaultToastXPos = 0;

    float portraitYPosition = 0, landscapeYPosition = 0;
};

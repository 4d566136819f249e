#pragma once

#include "presentation/layouts/KVNMultiLayoutElement.h"

class Button;
class Image;
class Label;
class LayoutElement;
struct VYKToastBaseConfig;

/// A toast in one layout.
class VYKToastElements : public Component, public KVNIMultiLayoutElement
{
public:
    static void DeclareFields(FieldList& fields);

    const KVNLayout& layoutType() const override { return _layoutType; }

    virtual void ConfigToast(const VYKToastBaseConfig& config) { ConfigToast(config, /*sizeToSafeArea*/ true); }
    void ConfigToast(const VYKToastBaseConfig& config, bool sizeToSafeArea);

    /// Where its way in ends.
    virtual float GetDesiredYPos() const { return defaultToastYPos; }
    virtual float GetDesiredXPos() const { return defaultToastXPos; }
    /// On its way it passes over buttons, and who taps there means those.
    void SetTakesFingers(bool takesFingers);
    /// Follows the safe area, and goes to the height that the toast has asked for, if it has, for how the device is
    /// held.
    void UpdateToastYPosition();
    void SetYPosition(float y);
    void SetXPosition(float x);
    /// What slides. It has a `CanvasGroup`.
    UIRect& GetClickableArea() const;

protected:
    virtual void SetToastText(const VYKToastBaseConfig& config);
    virtual void SetToastImage(const VYKToastBaseConfig& config);

    float defaultToastYPos = 600, defaultToastXPos = 0;

private:
    void SizeToSafeArea();

    KVNLayout _layoutType;
    /// The toast's body. It stands on the lower edge.
    Ref<Button> clickableArea;
    // Each may be missing.
    Ref<Label> toastLabel;
    Ref<Image> toastIcon;
    Ref<LayoutElement> toastIconLayout;

    bool isTappable = false;
    float portraitYPosition = 0, landscapeYPosition = 0;
    bool followsSafeArea = false;
};

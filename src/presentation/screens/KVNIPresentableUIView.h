#pragma once

#include "core/app/KVNIUpdatable.h"
#include "core/phone/KVNHandedness.h"

class KVNPresentationParams;
class SceneObject;

// What the UI manager expects of screens. A screen implements as many of these as it needs, so they share one
// `KVNIUpdatable`. Screens are usually components; one that is not must at least be `Referable`.

class KVNIUIView : public virtual KVNIUpdatable
{
};

/// Null for a view that is not a component.
SceneObject* ObjectOf(const KVNIUIView& view);

/// Whatever goes on the stack of views: screens, menus, popups, message boxes.
class KVNIPresentableUIView : public virtual KVNIUIView
{
public:
    /// About to join the stack, before its way in.
    virtual void ViewWillBeShown() = 0;
    virtual void ViewWasShown() = 0;
    /// About to leave, before its way out.
    virtual void ViewWillBeDismissed() = 0;
    /// Off the stack and inactive.
    virtual void ViewWasDismissed() = 0;
    /// The back key reached this view as the top one. False when the view has no use for it.
    virtual bool HandleBackButtonPressed() = 0;

    /// How it comes and goes when nobody says otherwise; null for at once.
    virtual const KVNPresentationParams* GetPresentationParams() = 0;
    /// What moves on the way in and out; null for the view's own object.
    virtual SceneObject* GetPresentationTarget() = 0;
};

class KVNIMenu : public virtual KVNIPresentableUIView
{
};

class KVNIPopup : public virtual KVNIPresentableUIView
{
};

/// A view that darkens what lies behind it.
class KVNIDimmableView : public virtual KVNIPresentableUIView
{
public:
    virtual bool onlyDimTablet() const = 0;
    virtual bool clickingDimmerDismissesView() const = 0;
    /// A tap beside the view. The view decides what follows; many ignore it.
    virtual void ViewDismissedByClickingDimmer() = 0;
    /// Whether the unsafe margins around the view shall be black.
    virtual bool ShouldDoSafeAreaDim() = 0;
};

/// A view that may cover the screen. While it does, everything below it is switched off.
class KVNIFullScreenCover
{
public:
    virtual ~KVNIFullScreenCover() = default;
    virtual bool IsCovering() = 0;
};

/// A bar that is always there unless a view covers it. It never goes on the stack.
class KVNIPersistentUI : public virtual KVNIUIView
{
};

class KVNIHandednessChangedHandler
{
public:
    virtual ~KVNIHandednessChangedHandler() = default;
    virtual void HandleHandednessChanged(KVNHandedness handedness) = 0;
};

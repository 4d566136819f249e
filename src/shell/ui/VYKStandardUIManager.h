#pragma once

#include "presentation/screens/KVNUIManager.h"
#include "shell/ui/VYKStandardLazyLoadingDefinitions.h"

class KVNLoadingIndicator;
class VYKHeaderController;
class VYKPlayMenuController;
class VYKToolbarController;

/// The screens that every game of the framework has, and how they are opened and closed.
///
/// Only the bars are built at the start; every other screen when it is first asked for. Each subject has a source file
/// of its own.
class VYKStandardUIManager : public KVNUIManager
{
public:
    /// Empty when the scene's manager is of another kind.
    static Ref<VYKStandardUIManager> vykInstance();

    virtual const VYKStandardLazyLoadingDefinitions& lazyLoadingDefinitions() const = 0;

    // The bars around the board
    /// Header and toolbar slide in or out together.
    virtual void SetHUDVisible(bool visible);
    /// Nothing happens, and no callback runs, when it is that way already.
    void SetToolbarShowing(bool show, Callback onComplete = {});
    virtual void SetHUDButtonsInteractable(bool allow);
    void SetHeaderButtonsInteractable(bool allow);
    void SetToolbarButtonsInteractable(bool allow);
    /// Whether a touch on that pixel is meant for the bars, not for the board.
    virtual bool IsScreenPointBlockedByUI(Vector2 screenPoint) const;

    // Waiting
    /// Fingers are kept off at once, the indicator comes after the delay. The answer names the operation; the callback
    /// runs when that ends, be it dismissed or cancelled.
    unsigned ShowLoadingIndicator(Callback onEnded, float visualDelay, bool canCancel);
    void DismissLoadingIndicator(unsigned operationId);
    /// While it waits unseen, the indicator gets the key before any view.
    bool OnAndroidBackButtonPressed() override;

    // Message boxes
    void ShowMessageBox(const KVNMessageBoxConfig& config) override;
    void ShowInternetConnectionRequired(Callback onDismissed = {}) override;
    void ShowAdNotAvailableMessage(Callback onConfirm = {}) override;
    void ShowNoSkippingAdMessage(Callback onConfirm = {}) override;

    // List menus

    // Toasts

    // The victory banner

    // Experience and levels

    /// When a screen has left and no other one stays.
    KVNEvent<> onLastViewPopped;

    void DoFirstUpdate() override;

protected:
    void HandlePoppedView(KVNIPresentableUIView& view) override;

    // The bars around the board
    void CreateToolbar();
    virtual void SetUpToolbar();
    void CreateHeader();
    virtual void SetUpHeader();
    VYKPlayMenuController& GetPlayMenu();
    virtual void SetUpPlayMenu() = 0;

    Ref<VYKToolbarController> toolbar;
    Ref<VYKHeaderController> header;
    Ref<VYKPlayMenuController> playMenu;

    // Message boxes, list menus and toasts

    // The victory banner

    // Experience and levels

private:
    void SetBarPresent(KVNIPersistentUI& bar, bool present);
    void CreateLoadingIndicator();
    void SetLoadingIndicatorVisibility(bool visible);

    bool isHUDWanted = true;
    Ref<KVNLoadingIndicator> loadingIndicator;
};

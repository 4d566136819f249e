#pragma once

#include "presentation/screens/KVNUIManager.h"
#include "shell/ui/VYKStandardLazyLoadingDefinitions.h"

class KVNLoadingIndicator;

/// The screens that every game of the framework has, and how they are opened and closed.
///
/// Only the bars are built at the start; every other screen when it is first asked for. Each subject has a source file
/// of its own.
class VYKStandardUIManager : public KVNUIManager
{
public:
    static void DeclareFields(FieldList& fields);
    /// Empty when the scene's manager is of another kind.
    static Ref<VYKStandardUIManager> vykInstance();

    virtual const VYKStandardLazyLoadingDefinitions& lazyLoadingDefinitions() const = 0;

    // The bars around the board
    virtual bool IsScreenPointBlockedByUI(Vector2 /*screenPoint*/) const { return false; }

    // Waiting
    /// Fingers are kept off at once, the indicator comes after the delay. The answer names the operation.
    unsigned ShowLoadingIndicator(Callback onCancelled, float visualDelay, bool canCancel);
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

    // Message boxes, list menus and toasts

    // The victory banner

    // Experience and levels

private:
    void SetLoadingIndicatorVisibility(bool visible);

    Ref<KVNLoadingIndicator> loadingIndicator;
};

#pragma once

#include "engine/controls/Toggle.h"
#include "engine/data/Template.h"
#include "presentation/layouts/KVNMultiLayoutView.h"

// The screens of the gallery. What is to be seen stands in their files, in assets/screens/gallery.

using GalleryVariant = KVNMultiLayoutElementBase;

/// What lies under all screens.
class GalleryHome : public KVNMultiLayoutUI<GalleryVariant>, public KVNIPersistentUI
{
public:
    static void DeclareFields(FieldList& fields) { KVNMultiLayoutUI::DeclareFields(fields); }
};

/// Lies over the home until it is closed.
class GalleryPage : public KVNMultiLayoutView<GalleryVariant>
{
public:
    static void DeclareFields(FieldList& fields) { KVNMultiLayoutUI::DeclareFields(fields); }
};

/// Darkens what lies behind it, and goes when a tap goes beside it.
///
/// Its switches stand alike in all variants: those of the same name are one to the player.
class GalleryPopup : public GalleryPage, public virtual KVNIDimmableView
{
public:
    static void DeclareFields(FieldList& fields) { GalleryPage::DeclareFields(fields); }

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;

    bool onlyDimTablet() const override { return false; }
    bool clickingDimmerDismissesView() const override { return true; }
    void ViewDismissedByClickingDimmer() override { Close(); }
    bool ShouldDoSafeAreaDim() override { return GalleryPage::ShouldDoSafeAreaDim(); }

private:
    void SetAllSwitches(const std::string& name, bool isOn);
};

/// Opens another screen, or closes the one that it is on: for buttons.
class GalleryDoor : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void Open();
    void Leave();

private:
    TemplatePtr screen;
};

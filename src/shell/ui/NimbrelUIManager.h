#pragma once

#include "board/playfield/NimbrelIPlayfieldPanels.h"
#include "shell/ui/NimbrelLazyLoadingDefinitions.h"
#include "shell/ui/VYKStandardUIManager.h"

/// Fills the standard screens with what this game has to offer, and opens its own ones.
///
/// The storeys below know it by the interfaces that it implements. Each subject has a source file of its own.
class NimbrelUIManager : public VYKStandardUIManager, public NimbrelIPlayfieldPanels
{
public:
    static void DeclareFields(FieldList& fields);
    static Ref<NimbrelUIManager> gameInstance();

    const NimbrelLazyLoadingDefinitions& lazyLoadingDefinitions() const override { return _lazyLoadingDefinitions; }

    // The bars around the board
    float GetTopPanelSize() const override;
    float GetBottomPanelSize() const override;
    float GetLeftPanelSize() const override;
    float GetRightPanelSize() const override;

    // Settings, statistics and message boxes

    // How to play

    // After a win

    // Levels and skins

private:
    // The bars around the board
    bool IsToolbarAt(KVNHandedness side) const;

    float headerHeightUpright = 0, headerHeightSideways = 0;
    float toolbarSize = 0;

    // Settings, statistics and message boxes

    // After a win

    // Levels and skins

    // Set by the scene
    NimbrelLazyLoadingDefinitions _lazyLoadingDefinitions;
};

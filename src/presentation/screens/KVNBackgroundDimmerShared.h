#pragma once

#include <vector>

#include "presentation/screens/KVNBackgroundDimmer.h"
#include "presentation/screens/KVNIPresentableUIView.h"

class DimmerLayer;

/// One dimmer for all views that darken what lies behind them; it has to be their sibling.
///
/// It says how dark the game behind them all is, and catches fingers right below the newest of them. What is seen are
/// its layers, one below each view, so that a popup gets dark little by little when another one opens over it.
class KVNBackgroundDimmerShared : public KVNBackgroundDimmer
{
public:
    /// While it is the newest one, the callback hears of taps beside it.
    void AddUser(KVNIDimmableView& user, OnBackgroundDimmerClicked onTouch = {});
    /// Nothing happens for a view that is no user.
    void RemoveUser(const KVNIDimmableView& user);
    void ForgetLostUsers();
    bool HasUsers() const { return !users.empty(); }

    /// What that layer has to add to those above it. However many there are, together they make `darkness`.
    Color ShareOf(const DimmerLayer& layer) const;

    void DoCreate() override;
    void DoFrame(float) override { DropSpentLayers(); }
    void DoPointerClick(const PointerEvent& event) override;

private:
    struct DimUser
    {
        Ref<KVNIDimmableView> user;
        OnBackgroundDimmerClicked onTouch;
    };

    void AddLayerBelow(KVNIDimmableView& user, const SceneObject& view);
    void DropSpentLayers();

    /// In both the newest one is last.
    std::vector<DimUser> users;
    std::vector<Ref<DimmerLayer>> layers;
};

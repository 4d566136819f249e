#pragma once

#include <vector>

#include "presentation/screens/KVNBackgroundDimmer.h"
#include "presentation/screens/KVNIPresentableUIView.h"

class DimmerTrail;

/// One dimmer for all views that darken what lies behind them: it always lies right below the newest of them, so it has
/// to be their sibling. The views that it passes on its way there change gently.
class KVNBackgroundDimmerShared : public KVNBackgroundDimmer
{
public:
    void AddUser(KVNIDimmableView& user);
    /// Nothing happens for a view that is no user.
    void RemoveUser(const KVNIDimmableView& user);
    void ForgetLostUsers();
    bool HasUsers() const { return !users.empty(); }

    float darkness() const override;

    /// The newest user hears of it if it wants to.
    void DoPointerClick(const PointerEvent& event) override;

private:
    void MoveBelow(const KVNIDimmableView& user);
    void LeaveTrailBelow(const SceneObject& sibling);
    DimmerTrail& MakeTrail() const;
    void EndTrail();

    /// The newest one last.
    std::vector<Ref<KVNIDimmableView>> users;
    Ref<DimmerTrail> trail;
};

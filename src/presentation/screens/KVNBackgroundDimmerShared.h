#pragma once

#include <vector>

#include "presentation/screens/KVNBackgroundDimmer.h"
#include "presentation/screens/KVNIPresentableUIView.h"

/// One dimmer for all views that darken what lies behind them; it has to be their sibling.
///
/// It lies right below the newest of them. The first one sees it fade in and the last one fade out; in between it
/// stays dark and only changes its place.
class KVNBackgroundDimmerShared : public KVNBackgroundDimmer
{
public:
    /// While it is the newest one, the callback hears of taps beside it.
    void AddUser(KVNIDimmableView& user, OnBackgroundDimmerClicked onTouch = {});
    /// Nothing happens for a view that is no user.
    void RemoveUser(const KVNIDimmableView& user);
    void ForgetLostUsers();
    bool HasUsers() const { return !users.empty(); }

    void DoPointerClick(const PointerEvent& event) override;

private:
    struct DimUser
    {
        Ref<KVNIDimmableView> user;
        OnBackgroundDimmerClicked onTouch;
    };

    bool IsNewestInSafeArea() const;

    /// The newest one is last.
    std::vector<DimUser> users;
};

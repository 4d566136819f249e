/*
 * Keeps one dimmer under the newest of several views that want darkness behind them. Users join at
 * the end of a list and leave by having their entry emptied. ForgetLostUsers then clears out
 * emptied entries and those of destroyed views alike, and fades, moves or keeps the dimmer to suit
 * whoever is left.
 */
#include "presentation/screens/KVNBackgroundDimmerShared.h"

#include <algorithm>

#include "presentation/screens/CanvasLayers.h"

REGISTER_COMPONENT(KVNBackgroundDimmerShared);

void KVNBackgroundDimmerShared::AddUser(KVNIDimmableView& user, OnBackgroundDimmerClicked onTouch)
{
    object().SetActive(true);
    if (user.ShouldDoSafeAreaDim())
        SetupSafeAreaDim();
    else
        ResetToDefaultDarkening();

    // Screens that keep to the safe area share the black around them: it stays below the first one.
    const bool isPlaceShared = user.ShouldDoSafeAreaDim() && IsNewestInSafeArea();
    if (const SceneObject* view = ObjectOf(user); view && !isPlaceShared)
        PutBelow(object(), *view);
    // Joins after isPlaceShared is worked out, since that looks at the newest user so far.
    users.push_back({user, std::move(onTouch)});
    Dim(/*instant*/ isVisible());
}

void KVNBackgroundDimmerShared::RemoveUser(const KVNIDimmableView& user)
{
    std::ranges::replace_if(
        users, [&](const DimUser& entry) { return entry.user == &user; }, DimUser());
    ForgetLostUsers();
}

void KVNBackgroundDimmerShared::ForgetLostUsers()
{
    if (std::erase_if(users, [](const DimUser& entry) { return !entry.user; }) == 0)
        return;
    if (!IsNewestInSafeArea())
        ResetToDefaultDarkening();
    if (users.empty())
        return Clear();

    if (const SceneObject* newest = ObjectOf(*users.back().user);
        newest && newest->siblingIndex() < object().siblingIndex())
        PutBelow(object(), *newest);
    Dim(/*instant*/ true);
}

bool KVNBackgroundDimmerShared::IsNewestInSafeArea() const
{
    return HasUsers() && users.back().user && users.back().user->ShouldDoSafeAreaDim();
}

void KVNBackgroundDimmerShared::DoPointerClick(const PointerEvent&)
{
    // A copy, since the callback may remove the user, whose entry holds the very function that is
    // running.
    const DimUser newest = HasUsers() ? users.back() : DimUser();
    if (newest.user && newest.onTouch)
        newest.onTouch(*this);
}

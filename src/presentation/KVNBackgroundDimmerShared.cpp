/*
 * Keeps one dimmer for a list of views, ordered by when they were added. Adding a view switches
 * the object on, sets the kind of darkening that view wants and dims. Removing one dims again for
 * those left, or clears once the list is empty. A click goes to the newest view alone.
 */
#include "presentation/KVNBackgroundDimmerShared.h"

#include <algorithm>

#include "engine/Fields.h"
#include "engine/SceneObject.h"

REGISTER_COMPONENT(KVNBackgroundDimmerShared);

void KVNBackgroundDimmerShared::DeclareFields(FieldList& fields)
{
    KVNBackgroundDimmer::DeclareFields(fields);
}

void KVNBackgroundDimmerShared::AddUser(KVNIDimmableView& user)
{
    object().SetActive(true);
    // Screens that keep to the safe area share the black around them: it stays below the first one.
    if (users.empty() || !user.ShouldDoSafeAreaDim())
        MoveBelow(user);
    users.push_back(user);
    user.ShouldDoSafeAreaDim() ? SetupSafeAreaDim() : ResetToDefaultDarkening();
    Dim();
}

void KVNBackgroundDimmerShared::RemoveUser(const KVNIDimmableView& user)
{
    // Entries whose view is gone are dropped along with this one. When nothing is dropped, the
    // dimming stays as it is.
    if (std::erase_if(users, [&](const auto& entry) { return !entry || entry == &user; }) == 0)
        return;
    if (users.empty())
    {
        ResetToDefaultDarkening();
        Clear();
        return;
    }
    const SceneObject* newest = ObjectOf(*users.back());
    if (newest && newest->siblingIndex() < object().siblingIndex())
        MoveBelow(*users.back());
    Dim();
}

void KVNBackgroundDimmerShared::MoveBelow(const KVNIDimmableView& user)
{
    const SceneObject* above = ObjectOf(user);
    if (!above)
        return;
    const int place = above->siblingIndex();
    // Taking the dimmer out from below the view moves the view down by one. With the dimmer at 2
    // and the view at 5, it goes to 4 and the view ends at 5; from 7 it goes to 5 and pushes the
    // view to 6.
    object().SetSiblingIndex(object().siblingIndex() < place ? place - 1 : place);
}

void KVNBackgroundDimmerShared::DoPointerClick(const PointerEvent&)
{
    const Ref<KVNIDimmableView> newest = HasUsers() ? users.back() : nullptr;
    if (newest && newest->clickingDimmerDismissesView() && !newest->ShouldDoSafeAreaDim())
        newest->ViewDismissedByClickingDimmer();
}

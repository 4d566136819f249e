#include "presentation/screens/KVNBackgroundDimmerShared.h"

#include <algorithm>
#include <cstdlib>

#include "engine/scene/SceneObject.h"
#include "presentation/screens/CanvasLayers.h"
#include "presentation/screens/DimmerTrail.h"

REGISTER_COMPONENT(KVNBackgroundDimmerShared);

float KVNBackgroundDimmerShared::darkness() const
{
    return trail && trail->missingDarkness() > 0 ? trail->color().a : KVNBackgroundDimmer::darkness();
}

void KVNBackgroundDimmerShared::AddUser(KVNIDimmableView& user)
{
    object().SetActive(true);
    // Screens that keep to the safe area share the black around them: it stays below the first one.
    if (users.empty() || !user.ShouldDoSafeAreaDim())
        MoveBelow(user);
    users.push_back(user);
    if (user.ShouldDoSafeAreaDim())
        SetupSafeAreaDim();
    else
        ResetToDefaultDarkening();
    Dim();
}

void KVNBackgroundDimmerShared::RemoveUser(const KVNIDimmableView& user)
{
    std::ranges::replace_if(
        users, [&](const auto& entry) { return entry == &user; }, nullptr);
    ForgetLostUsers();
}

void KVNBackgroundDimmerShared::ForgetLostUsers()
{
    if (std::erase_if(users, [](const auto& entry) { return !entry; }) == 0)
        return;
    if (users.empty())
    {
        EndTrail();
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
    const auto& siblings = object().parent()->children();
    const auto formerPlace = static_cast<std::size_t>(object().siblingIndex());
    const SceneObject* formerlyAbove = formerPlace + 1 < siblings.size() ? siblings[formerPlace + 1].get() : nullptr;
    PutBelow(object(), *above);
    if (isVisible() && formerlyAbove && formerlyAbove != above)
        LeaveTrailBelow(*formerlyAbove);
}

void KVNBackgroundDimmerShared::LeaveTrailBelow(const SceneObject& sibling)
{
    if (!trail)
        trail = MakeTrail();
    const Color bothTogether = target->color().WithAlpha(darkness());
    // Back where it came from a moment ago, it finds what it left there.
    const bool comesBack = std::abs(trail->object().siblingIndex() - object().siblingIndex()) == 1;
    SetColor(bothTogether.WithAlpha(comesBack ? trail->missingDarkness() : 0));
    PutBelow(trail->object(), sibling);
    trail->SetColor(bothTogether);
    trail->object().SetActive(true);
}

DimmerTrail& KVNBackgroundDimmerShared::MakeTrail() const
{
    SceneObject& place = object().parent()->AddChild(object().name + " trail");
    place.SetActive(false);
    place.AddComponent<UIRect>().SetAnchors({0, 0}, {1, 1});
    place.uiRect()->SetSizeDelta(Vector2(0));
    place.SetLocalScale(object().localScale());
    auto& made = place.AddComponent<DimmerTrail>();
    made.receivesPointer = false;
    made.dimmer = target;
    return made;
}

void KVNBackgroundDimmerShared::EndTrail()
{
    if (!trail)
        return;
    if (trail->missingDarkness() > 0)
        SetColor(trail->color());
    trail->object().SetActive(false);
}

void KVNBackgroundDimmerShared::DoPointerClick(const PointerEvent&)
{
    const Ref<KVNIDimmableView> newest = HasUsers() ? users.back() : nullptr;
    if (newest && newest->clickingDimmerDismissesView() && !newest->ShouldDoSafeAreaDim())
        newest->ViewDismissedByClickingDimmer();
}

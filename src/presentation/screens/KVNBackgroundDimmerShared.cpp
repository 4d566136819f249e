#include "presentation/screens/KVNBackgroundDimmerShared.h"

#include <algorithm>
#include <ranges>

#include "presentation/screens/CanvasLayers.h"
#include "presentation/screens/DimmerLayer.h"

REGISTER_COMPONENT(KVNBackgroundDimmerShared);

void KVNBackgroundDimmerShared::DoCreate()
{
    KVNBackgroundDimmer::DoCreate();
    target->SetTint(Color::clear);
}

void KVNBackgroundDimmerShared::AddUser(KVNIDimmableView& user, OnBackgroundDimmerClicked onTouch)
{
    object().SetActive(true);
    // Screens that keep to the safe area share the black around them: it stays below the first one.
    if (const SceneObject* view = ObjectOf(user); view && (users.empty() || !user.ShouldDoSafeAreaDim()))
    {
        AddLayerBelow(user, *view);
        PutBelow(object(), *view);
    }
    users.push_back({user, std::move(onTouch)});
    if (user.ShouldDoSafeAreaDim())
        SetupSafeAreaDim();
    else
        ResetToDefaultDarkening();
    Dim();
}

void KVNBackgroundDimmerShared::AddLayerBelow(KVNIDimmableView& user, const SceneObject& view)
{
    DropSpentLayers();
    SceneObject& place = AddFillingRect(*object().parent(), object().name + " layer");
    place.SetLocalScale(object().localScale());
    PutBelow(place, view);

    auto& layer = place.AddComponent<DimmerLayer>();
    layer.dimmer = this;
    layer.user = user;
    layer.FadeTo(1);
    layers.push_back(layer);
}

void KVNBackgroundDimmerShared::RemoveUser(const KVNIDimmableView& user)
{
    for (const Ref<DimmerLayer>& layer : layers)
        if (layer->user == &user)
            layer->user = nullptr;
    std::ranges::replace_if(
        users, [&](const DimUser& entry) { return entry.user == &user; }, DimUser());
    ForgetLostUsers();
}

void KVNBackgroundDimmerShared::ForgetLostUsers()
{
    if (std::erase_if(users, [](const DimUser& entry) { return !entry.user; }) == 0)
        return;
    for (const Ref<DimmerLayer>& layer : layers)
        if (!layer->user)
            layer->FadeTo(0);

    if (users.empty())
    {
        ResetToDefaultDarkening();
        Clear();
    }
    else if (const SceneObject* newest = ObjectOf(*users.back().user);
             newest && newest->siblingIndex() < object().siblingIndex())
        PutBelow(object(), *newest);
}

Color KVNBackgroundDimmerShared::ShareOf(const DimmerLayer& layer) const
{
    float darkAbove = 0;
    for (const Ref<DimmerLayer>& each : layers | std::views::reverse)
    {
        const float wanted = darkness() * (each == layers.front() ? 1 : each->strength());
        if (each == &layer && wanted > darkAbove)
            return target->color().WithAlpha(1 - (1 - wanted) / (1 - darkAbove));
        darkAbove = std::max(darkAbove, wanted);
    }
    return Color::clear;
}

void KVNBackgroundDimmerShared::DropSpentLayers()
{
    const auto isSpent = [this](const Ref<DimmerLayer>& layer) { return !layer->user && ShareOf(*layer).a == 0; };
    for (std::size_t index = layers.size(); index-- > 0;)
        if (isSpent(layers[index]))
        {
            layers[index]->object().Destroy();
            layers.erase(layers.begin() + static_cast<std::ptrdiff_t>(index));
        }
}

void KVNBackgroundDimmerShared::DoPointerClick(const PointerEvent&)
{
    const DimUser newest = HasUsers() ? users.back() : DimUser();
    if (newest.user && newest.onTouch)
        newest.onTouch(*this);
}

/*
 * Registers the picture definitions of an event and turns them into textures and sprites on
 * request. Each getter hands a declared definition to a mutable resource beside it, so that const
 * methods can still load. The resources themselves are not declared as fields, as they hold
 * runtime state and not data. Badge choice and the list of decorations build on the single
 * getters.
 */
#include "events/data/VYKWeeklyEventResources.h"

REGISTER_DATA(VYKWeeklyEventResources);

void VYKWeeklyEventResources::DeclareFields(FieldList& fields)
{
    using Resources = VYKWeeklyEventResources;
    DataObject::DeclareFields(fields);
    fields.Add("badgeResourceDefinition", &Resources::badgeResourceDefinition);
    fields.Add("grayscaleBadgeResourceDefinition", &Resources::grayscaleBadgeResourceDefinition);
    fields.Add("markerResourceDefinition", &Resources::markerResourceDefinition);
    fields.Add("decorationRevealedResources", &Resources::decorationRevealedResources);
}

void VYKWeeklyEventResources::DecorationResourcesContainer::DeclareFields(FieldList& fields)
{
    fields.Add(
        "decorationRevealedResourceDefinition", &DecorationResourcesContainer::decorationRevealedResourceDefinition);
}

TexturePtr VYKWeeklyEventResources::badgeTexture() const
{
    return badgeResource.GetAsset(badgeResourceDefinition);
}

TexturePtr VYKWeeklyEventResources::grayscaleBadgeTexture() const
{
    return grayscaleBadgeResource.GetAsset(grayscaleBadgeResourceDefinition);
}

TexturePtr VYKWeeklyEventResources::GetBadgeTextureForStatus(VYKWeeklyEventBadgeStatus status) const
{
    // Status 2 gives grey and status 3 gives colour. A grey picture that is set but fails to load
    // falls through to the coloured one.
    if (status < VYKWeeklyEventBadgeStatus::ThirdBadge && grayscaleBadgeTextureIsSet())
        if (TexturePtr grey = grayscaleBadgeTexture())
            return grey;
    return badgeTexture();
}

SpritePtr VYKWeeklyEventResources::markerSprite() const
{
    return markerResource.GetAsset(markerResourceDefinition);
}

std::vector<TexturePtr> VYKWeeklyEventResources::GetDecorationRevealedTextures() const
{
    std::vector<TexturePtr> textures;
    // A picture that can't be loaded stays in the list as null, so positions still match the
    // decoration levels.
    for (std::size_t index = 0; index < decorationRevealedResources.size(); ++index)
        textures.push_back(GetRevealedDecorationByIndex(static_cast<int>(index)));
    return textures;
}

TexturePtr VYKWeeklyEventResources::GetRevealedDecorationByIndex(int index) const
{
    // The signed size keeps a negative index from being compared as a huge unsigned number.
    if (index < 0 || index >= std::ssize(decorationRevealedResources))
    {
        KVNLogger::LogErrorFormat(
            "Unable to load decoration revealed texture at index {0} - index out of range", index);
        return nullptr;
    }
    // This must stay a reference: a copy would load into its own resource and lose it on return.
    const DecorationResourcesContainer& decoration = decorationRevealedResources[static_cast<std::size_t>(index)];
    return decoration.decorationRevealedResource.GetAsset(decoration.decorationRevealedResourceDefinition);
}

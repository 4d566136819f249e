/*
 * Fills a stretch of the map with scenery that depends only on the stretch's index and the
 * configured data. The group logic hides its children, leaves masked stretches empty, then seeds
 * one generator from the index and picks one group. That group chooses which primary holders to
 * show, and each of these picks a sprite and may do the same for its secondary holders. The
 * generator is passed by reference all the way down, so adding, removing or reordering a draw
 * changes the scenery that follows it.
 */
#include "events/map/VYKSagaMapImageHolder.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"

REGISTER_DATA(VYKSagaMapImageHolderConfiguration);
REGISTER_COMPONENT(VYKSagaMapImageHolder);
REGISTER_COMPONENT(VYKSagaMapImageHolderGroupLogic);

void VYKSagaMapImageHolderConfiguration::DeclareFields(FieldList& fields)
{
    using This = VYKSagaMapImageHolderConfiguration;
    DataObject::DeclareFields(fields);
    fields.Add("emptySpaceMask", &This::emptySpaceMask);
    fields.Add("a_Sprites", &This::a_Sprites);
    fields.Add("b_Sprites", &This::b_Sprites);
    fields.Add("c_Sprites", &This::c_Sprites);
    fields.Add("d_Sprites", &This::d_Sprites);
    fields.Add("e_Sprites", &This::e_Sprites);
    fields.Add("f_Sprites", &This::f_Sprites);
    fields.Add("g_Sprites", &This::g_Sprites);
    fields.Add("h_Sprites", &This::h_Sprites);
}

// Uses up one number even if the range is empty, and then returns the lower bound. A draw of 7 for
// the range from 1 to before 4 gives 1 + 7 % 3 = 2.
int VYKSagaMapImageHolderConfiguration::RandomInt(Generator& random, int from, int before)
{
    // Without the standard's distributions, which differ between libraries.
    return from + static_cast<int>(random() % static_cast<unsigned>(std::max(before - from, 1)));
}

SpritePtr VYKSagaMapImageHolderConfiguration::GetRandomSprite(
    SagaMapImageHolderType holderType, Generator& random) const
{
    // The order must match SagaMapImageHolderType, whose value is the index here.
    const std::vector<SpritePtr>* const all[] = {
        &a_Sprites, &b_Sprites, &c_Sprites, &d_Sprites, &e_Sprites, &f_Sprites, &g_Sprites, &h_Sprites};
    const auto type = static_cast<std::size_t>(holderType);
    if (type >= std::size(all))
        throw std::invalid_argument("holderType");
    const std::vector<SpritePtr>& sprites = *all[type];
    // Drawn before the check for an empty list, so a type without sprites uses up as many numbers
    // as any other and later picks don't shift.
    const int choice = RandomInt(random, 0, static_cast<int>(sprites.size()));
    return sprites.empty() ? nullptr : sprites[static_cast<std::size_t>(choice)];
}

bool VYKSagaMapImageHolderConfiguration::ShouldBeEmpty(int segmentIndex) const
{
    // The mask repeats along the map. With three entries, stretch 5 reads entry 2. An empty mask
    // leaves no stretch bare.
    return !emptySpaceMask.empty() &&
           emptySpaceMask[static_cast<std::size_t>(segmentIndex) % emptySpaceMask.size()] != 0;
}

void VYKSagaMapImageHolder::DeclareFields(FieldList& fields)
{
    fields.Add("holderType", &VYKSagaMapImageHolder::holderType);
    fields.Need("spriteRenderer", &VYKSagaMapImageHolder::spriteRenderer);
    fields.Add("secondaryImageHoldersRequired", &VYKSagaMapImageHolder::secondaryImageHoldersRequired);
    fields.Add("secondaryImageHoldersRandomized", &VYKSagaMapImageHolder::secondaryImageHoldersRandomized);
}

void VYKSagaMapImageHolder::Randomize(Configuration::Generator& random, const Configuration& config, bool skipSecondary)
{
    SetVisibility(true);
    RandomizeImage(random, config);
    // The secondary holders then keep the visibility and sprite they had.
    if (skipSecondary)
        return;
    // Secondary holders get only a picture of their own. Their own secondary lists aren't
    // followed, so the chain ends after one step.
    const auto show = [&](VYKSagaMapImageHolder& holder, bool isVisible)
    {
        holder.SetVisibility(isVisible);
        if (isVisible)
            holder.RandomizeImage(random, config);
    };
    for (const auto& holder : secondaryImageHoldersRequired)
        show(*holder, true);
    // An even chance for each. A hidden holder uses one number, a shown one a second for its
    // sprite.
    for (const auto& holder : secondaryImageHoldersRandomized)
        show(*holder, Configuration::RandomInt(random, 0, 2) == 1);
}

void VYKSagaMapImageHolder::RandomizeImage(Configuration::Generator& random, const Configuration& config)
{
    spriteRenderer->sprite = config.GetRandomSprite(holderType, random);
}

void VYKSagaMapImageHolder::SetVisibility(bool isVisible)
{
    object().SetActive(isVisible);
}

void VYKSagaMapImageHolderGroupLogic::SagaMapImageHolderDefinition::DeclareFields(FieldList& fields)
{
    using This = SagaMapImageHolderDefinition;
    fields.Need("primaryImageHolders", &This::primaryImageHolders);
    fields.Add("minPrimaryVisible", &This::minPrimaryVisible);
    fields.Add("maxPrimaryVisible", &This::maxPrimaryVisible);
    fields.Add("randomizeAllSecondaryHolders", &This::randomizeAllSecondaryHolders);
}

void VYKSagaMapImageHolderGroupLogic::SagaMapImageHolderDefinition::Randomize(
    Configuration::Generator& random, const Configuration& config) const
{
    const auto count = static_cast<int>(primaryImageHolders.size());
    const bool isAlwaysOne = minPrimaryVisible == 1 && maxPrimaryVisible == 1;
    // Both bounds are included, and the result is capped by the number of holders: with 1 to 3
    // wanted and two holders, a draw of 3 shows two. A fixed count of one skips this draw.
    const int visible =
        isAlwaysOne ? 1 : std::min(Configuration::RandomInt(random, minPrimaryVisible, maxPrimaryVisible + 1), count);
    if (visible == 1)
    {
        const auto choice = static_cast<std::size_t>(Configuration::RandomInt(random, 0, count));
        return primaryImageHolders[choice]->Randomize(random, config, /*skipSecondary*/ false);
    }
    // Shuffles by sorting on random keys, since the result of std::shuffle may differ between
    // libraries. Only the keys are compared, never the pointers, and equal keys keep the listed
    // order, so the outcome is the same on each run.
    std::vector<std::pair<unsigned, VYKSagaMapImageHolder*>> shuffled;
    for (const auto& holder : primaryImageHolders)
        shuffled.emplace_back(random(), holder.get());
    std::ranges::stable_sort(shuffled, {}, &std::pair<unsigned, VYKSagaMapImageHolder*>::first);
    // The first holder shown always brings its secondary ones; the others do so only with
    // randomizeAllSecondaryHolders.
    for (int index = 0; index < visible; ++index)
        shuffled[static_cast<std::size_t>(index)].second->Randomize(
            random, config, /*skipSecondary*/ index > 0 && !randomizeAllSecondaryHolders);
}

void VYKSagaMapImageHolderGroupLogic::DeclareFields(FieldList& fields)
{
    fields.Add("doNotRandomize", &VYKSagaMapImageHolderGroupLogic::doNotRandomize);
    fields.Need("imageHolderDefinitions", &VYKSagaMapImageHolderGroupLogic::imageHolderDefinitions);
    fields.Need("config", &VYKSagaMapImageHolderGroupLogic::config);
}

void VYKSagaMapImageHolderGroupLogic::Randomize(int pathElementIndex)
{
    if (doNotRandomize)
        return;
    // Clears what an earlier call for another index has shown. It must come before the mask check,
    // which relies on it to leave the stretch bare.
    for (const auto& child : object().children())
        child->SetActive(false);
    if (config->ShouldBeEmpty(pathElementIndex))
        return;
    // The generator turns a seed of 0 into 1, so without the added 1 the stretches 0 and 1 would
    // look the same.
    Configuration::Generator random(static_cast<unsigned>(pathElementIndex) + 1);
    random.discard(3);  // neighbours' first numbers are much alike
    const int choice = Configuration::RandomInt(random, 0, static_cast<int>(imageHolderDefinitions.size()));
    imageHolderDefinitions[static_cast<std::size_t>(choice)].Randomize(random, *config);
}

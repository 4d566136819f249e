/*
 * Picks the animation for a win and makes its sequence. A choice made ahead is kept until it is
 * cleared, while CreateRandomAnimation chooses anew at each call and overwrites the remembered
 * asset, name and description. In sequential mode each choice also moves the saved place in the
 * list.
 */
#include "standard/victory/VYKWinningAnimationSelector.h"

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "standard/victory/VYKWinningSequenceBase.h"

namespace
{
constexpr const char* KEY_WINNING_ANIM_INDEX = "WinAnimIndex";
}

VYKWinningAnimationSelector::VYKWinningAnimationSelector(std::vector<Animation> animations, bool isSequential)
    : isSequential(isSequential)
{
    weightedWinningAnimations.list = std::move(animations);
}

void VYKWinningAnimationSelector::CacheWinningAnimation()
{
    // An animation may give no sequence. Then the cache stays empty and the next call chooses
    // again.
    if (!cachedSequence)
        cachedSequence = CreateRandomAnimation();
}

void VYKWinningAnimationSelector::ClearCachedAnimation()
{
    // The last description and the place in the list stay, so clearing doesn't repeat a turn.
    cachedSequence = nullptr;
    _cachedAnimationSO = nullptr;
    _cachedAnimationName.clear();
}

std::shared_ptr<VYKWinningSequenceBase> VYKWinningAnimationSelector::CreateRandomAnimation()
{
    if (weightedWinningAnimations.list.empty())
        return nullptr;
    _cachedAnimationSO = isSequential ? ChooseNextInTurn() : *weightedWinningAnimations.GetRandomItem();
    _cachedAnimationName = _cachedAnimationSO->name;
    const auto sequence = _cachedAnimationSO->GetSequenceForAnimation();
    _lastAnimationPlayedDescription =
        _cachedAnimationName + (sequence ? sequence->GetAdditionalDescription() : std::string());
    return sequence;
}

VYKWinningAnimationSelector::Animation VYKWinningAnimationSelector::ChooseNextInTurn()
{
    const std::vector<Animation>& all = weightedWinningAnimations.list;
    // The index may be one past the end, or come from a save made with a longer list. With three
    // animations, 2 picks the last and stores 3, and the next call takes 3 as 0.
    const int place = sequentialIndex >= 0 && sequentialIndex < std::ssize(all) ? sequentialIndex : 0;
    sequentialIndex = place + 1;
    return all[static_cast<std::size_t>(place)];
}

void VYKWinningAnimationSelector::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt(KEY_WINNING_ANIM_INDEX, sequentialIndex);
}

void VYKWinningAnimationSelector::LoadMyData(KVNIStorageReader& reader)
{
    sequentialIndex = reader.GetInt(KEY_WINNING_ANIM_INDEX, 0);
}

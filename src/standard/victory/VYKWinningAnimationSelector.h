#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/collections/KVNWeightedList.h"
#include "core/save/KVNISaveable.h"
#include "standard/victory/VYKWinningAnimationSO.h"

/// Chooses how the next win is cheered: by weight, or one after the other, and then it saves whose turn it is.
class VYKWinningAnimationSelector : public KVNISaveable
{
public:
    using Animation = std::shared_ptr<VYKWinningAnimationBaseSO>;

    VYKWinningAnimationSelector(std::vector<Animation> animations, bool isSequential);

    /// Chooses ahead, unless one is chosen already.
    void CacheWinningAnimation();
    const std::shared_ptr<VYKWinningSequenceBase>& CachedSequence() const { return cachedSequence; }
    const Animation& cachedAnimationSO() const { return _cachedAnimationSO; }
    const std::string& cachedAnimationName() const { return _cachedAnimationName; }
    void ClearCachedAnimation();
    /// Null when there is none.
    std::shared_ptr<VYKWinningSequenceBase> CreateRandomAnimation();
    /// For logs.
    const std::string& lastAnimationPlayedDescription() const { return _lastAnimationPlayedDescription; }

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    Animation ChooseNextInTurn();

    KVNWeightedList<Animation> weightedWinningAnimations;
    std::shared_ptr<VYKWinningSequenceBase> cachedSequence;
    Animation _cachedAnimationSO;
    std::string _cachedAnimationName, _lastAnimationPlayedDescription;
    int sequentialIndex = 0;
    bool isSequential;
};

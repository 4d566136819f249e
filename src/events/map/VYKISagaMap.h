#pragma once

#include <memory>
#include <stdexcept>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "events/data/VYKEventMapTheme.h"
#include "events/map/VYKSagaMapDefinitions.h"

/// What the pieces of an event map ask of the map on which they lie.
class VYKISagaMap
{
public:
    virtual ~VYKISagaMap() = default;

    virtual int currentLevel() const = 0;
    virtual bool isUnlockNextLevelTransitionInProgress() const = 0;
    virtual const VYKSagaMapDefinitions& sagaMapDefinitions() const = 0;
    // Empty, which is logged, without a weekly event.
    virtual std::shared_ptr<const VYKEventMapTheme> GetSagaMapTheme() const = 0;
    virtual const std::vector<int>& GetSagaMapDecorationLevelConfig() const = 0;
    /// Where that level's decoration rests; null when the map doesn't show it.
    virtual const SceneObject* FindDecorationPlace(int levelNumber) const = 0;

    /// The one to which the object belongs; throws when there is none.
    static VYKISagaMap& Above(const SceneObject& object)
    {
        if (auto* map = object.GetComponentInParents<VYKISagaMap>())
            return *map;
        throw std::logic_error(object.name + " lies on no event map");
    }
};

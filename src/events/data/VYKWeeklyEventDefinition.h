#pragma once

#include "content/texts/LocStringExtentions.h"
#include "core/values/KVNStringBackedAsset.h"
#include "events/data/VYKEventMapTheme.h"
#include "events/data/VYKSagaMapBlockerTheme.h"
#include "events/data/VYKWeeklyEventResources.h"
#include "events/objectives/VYKObjectiveHeaderTheme.h"

/// What a week of the year celebrates, and how that looks.
class VYKWeeklyEventDefinition
{
public:
    static void DeclareFields(FieldList& fields);

    Phrase GetEventLocationName() const { return locationName; }
    /// For analytics.
    std::string GetEnglishEventLocationName() const { return GetEnglish(locationName); }

    // Null when the week has none.
    const std::shared_ptr<const VYKEventMapTheme>& GetMapTheme() const { return mapTheme; }
    const std::shared_ptr<const VYKObjectiveHeaderTheme>& GetHeaderTheme() const { return headerTheme; }
    const std::shared_ptr<const VYKSagaMapBlockerTheme>& GetBlockerTheme() const { return blockerTheme; }
    std::shared_ptr<const VYKWeeklyEventResources> eventResources;

    /// The badge of weeks from before the events were about holidays.
    TexturePtr travelEventMigratedBadgeTexture() const;

private:
    LocKey locationName{};
    std::shared_ptr<const VYKEventMapTheme> mapTheme;
    std::shared_ptr<const VYKObjectiveHeaderTheme> headerTheme;
    std::shared_ptr<const VYKSagaMapBlockerTheme> blockerTheme;
    KVNStringBackedTextureAsset badgeTexturePath;
    mutable TexturePtr _badgeTexture;
};

#pragma once

#include "content/loading/KVNAsset.h"
#include "core/time/KVNMonth.h"
#include "daily/archives/VYKDailyChallengeTrophyType.h"
#include "engine/basics/Values.h"
#include "engine/data/Template.h"
#include "engine/scene/Component.h"

class VYKTrophyMonthView;

/// What a trophy proxy does by itself when it is enabled.
enum class PlayModeLoadMode
{
    /// Nothing: code tells it what to show.
    Script,
    LoadConfigOnEnable,
    LoadConfigWithCurrentMonthOnEnable
};

constexpr auto NamesOf(PlayModeLoadMode)
{
    using enum PlayModeLoadMode;
    return std::to_array<EnumName<PlayModeLoadMode>>({{Script, "Script"}, {LoadConfigOnEnable, "LoadConfigOnEnable"},
        {LoadConfigWithCurrentMonthOnEnable, "LoadConfigWithCurrentMonthOnEnable"}});
}

/// The place of a trophy on a screen. It loads that of any month, which then fills its rectangle.
class VYKTrophyViewProxy : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Another colour or wreath for the same month loads nothing anew. Shows nothing without the daily-challenge
    /// manager or its trophies.
    void LoadTrophy(KVNMonth month, VYKDailyChallengeTrophyType color, bool isWreathVisible);
    void UnloadResources();
    /// Of the trophy that is there now.
    void SetTintColor(Color color);

    void DoEnable() override;
    void DoDestroy() override { UnloadResources(); }

private:
    KVNMonth loadMonth = KVNMonth::January;
    bool loadWreathVisible = false;
    VYKDailyChallengeTrophyType loadTrophyColor = VYKDailyChallengeTrophyType::Bronze;
    PlayModeLoadMode loadModeType = PlayModeLoadMode::Script;

    Ref<VYKTrophyMonthView> currentInstance;
    KVNAssetPtr<Template> loadedTemplate;
    KVNMonth lastLoadMonth = KVNMonth::January;
};

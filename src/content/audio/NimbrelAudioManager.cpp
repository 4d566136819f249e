#include "content/audio/NimbrelAudioManager.h"

#include "content/NimbrelUserSettings.h"
#include "content/audio/KVNMusicManager.h"
#include "content/audio/NimbrelMusicProviderSO.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(NimbrelAudioManager);

namespace
{
/// A cat first lands, and then says what it thinks of the place.
constexpr float PUT_DOWN_VOICE_DELAY = 0.5f;

/// By base type.
constexpr auto PERSONALITIES = std::to_array<std::string_view>({"gentle", "gentle", "playful", "grumpy", "relaxed",
    "happy", "playful", "sly", "relaxed", "grumpy", "goofy", "happy"});

int NumberOf(CatDefinition::CatType type)
{
    return static_cast<int>(CatDefinition::GetBaseCatType(type));
}

std::string PersonalityOf(CatDefinition::CatType type)
{
    return std::string(PERSONALITIES.at(NumberOf(type)));
}

bool IsRunning(const KVNAudioRequestPtr& loop)
{
    return loop && !loop->isFinished();
}

bool IsMusicEnabled()
{
    return NimbrelUserSettings::instance().isMusicEnabled;
}

bool IsGameCovered()
{
    return KVNUIManager::instance() && KVNUIManager::instance()->IsViewDisplayed();
}
}  // namespace

bool NimbrelAudioManager::isAudioEnabled() const
{
    return NimbrelUserSettings::instance().areSoundsEnabled;
}

void NimbrelAudioManager::HandleAudioSettingsChanged()
{
    if (IsMusicEnabled())
        return;
    StopLevelWinLoop();
    if (const Ref<KVNMusicManager> music = KVNMusicManager::instance())
        music->StopMusic(/*fadeOut*/ true);
}

void NimbrelAudioManager::PreloadGameSounds()
{
    for (const std::string_view personality : std::set(PERSONALITIES.begin(), PERSONALITIES.end()))
        PreloadSound(std::string(personality) + "Pickup");
    for (const char* name : {"genericPutdownHook", "lockedPutdownHook", "returnToBarHook", "conflictResolvedHook",
             "catComplainingLoop", "invalidPutdown", "hintButtonSound"})
        PreloadSound(name);
}

void NimbrelAudioManager::PlayRandomPickupCatSFX(CatType type)
{
    PlayVoice(PersonalityOf(type) + "Pickup", type);
}

void NimbrelAudioManager::PlayRandomPutDownSFXIfNeeded(int catIndex, CatType type)
{
    if (!areBlocksWorn() && catsThatHaveSettled.insert(catIndex).second)
        PlayVoice(PersonalityOf(type) + "Putdown", type, PUT_DOWN_VOICE_DELAY);
}

void NimbrelAudioManager::PlayRandomInvalidPutDownSFX(std::optional<CatType> type)
{
    PlayVoice("invalidPutdown", type, PUT_DOWN_VOICE_DELAY);
}

void NimbrelAudioManager::PlayCatCheerSFX(CatType type)
{
    PlayVoice("catCheer", type);
}

void NimbrelAudioManager::PlayVoice(std::string_view name, std::optional<CatType> type, float delay)
{
    KVNAudioHookSet* voice = VYKAudioHooks::instance().Find(name, type ? std::optional(NumberOf(*type)) : std::nullopt);
    if (voice && !areBlocksWorn())
        PlayAudioHookSet(*voice, {.delay = delay});
}

void NimbrelAudioManager::PlayCatComplainingLoopIfNeeded()
{
    if (!areBlocksWorn() && !IsRunning(catComplainLoop) && !IsGameCovered())
        catComplainLoop = LoopSound("catComplainingLoop");
}

void NimbrelAudioManager::PlayLevelWinLoop()
{
    if (IsMusicEnabled() && !IsRunning(resultScreenLoop))
        resultScreenLoop = LoopSound(areBlocksWorn() ? "levelWinLoopBlocks" : "levelWinLoopCats");
}

void NimbrelAudioManager::PlayResultsSound(std::string_view name, float delay)
{
    if (KVNAudioHookSet* sound = VYKAudioHooks::instance().Find(name))
        resultsSound = PlayAudioHookSet(*sound, {.delay = delay});
}

void NimbrelAudioManager::StopLevelWinLoop()
{
    StopSound(resultScreenLoop);
    StopSound(resultsSound);
}

void NimbrelAudioManager::PlayBackgroundMusicIfNeeded(bool startFromBeginning)
{
    if (const Ref<KVNMusicManager> music = KVNMusicManager::instance(); music && IsMusicEnabled() && !IsGameCovered())
        music->PlayMusic(/*fadeIn*/ true, startFromBeginning);
}

void NimbrelAudioManager::PauseBackgroundMusicIfNeeded()
{
    if (const Ref<KVNMusicManager> music = KVNMusicManager::instance())
        music->PauseMusic(/*fadeOut*/ true);
}

void NimbrelAudioManager::DoFirstUpdate()
{
    const VYKAudioHooks& hooks = VYKAudioHooks::instance();
    if (const Ref<KVNMusicManager> music = KVNMusicManager::instance())
    {
        music->musicProvider = std::make_unique<NimbrelMusicProviderSO>(hooks.phrases, hooks.bridges);
        music->crossFadeTime = hooks.crossFadeTime;
        music->DoFirstUpdate();
    }
}

void NimbrelAudioManager::DoUpdate(KVNTimeVals timeVals)
{
    VYKAudioManager::DoUpdate(timeVals);
    if (const Ref<KVNMusicManager> music = KVNMusicManager::instance())
        music->DoUpdate(timeVals);
}

/*
 * Decides whether a cat's voice, a loop or the music may start, by the player's settings, by
 * whether blocks are worn and by whether a view covers the game. A cat's type leads to a
 * personality and a number, which together find its hook set, and `PlayVoice` plays it. The
 * requests of loops are kept, so that they are not started twice and can be stopped. The music
 * manager gets its updates from here, after the sounds have had theirs.
 */
#include "content/audio/NimbrelAudioManager.h"

#include "content/NimbrelUserSettings.h"
#include "content/audio/KVNMusicManager.h"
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
    // `at` throws for a base type beyond the twelve entries, so a new one needs its personality in
    // the table.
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
    // With music on there is nothing to silence. The music is not started here either; that takes
    // a call to `PlayBackgroundMusicIfNeeded`.
    if (IsMusicEnabled())
        return;
    StopLevelWinLoop();
    if (const Ref<KVNMusicManager> music = KVNMusicManager::instance())
        music->StopMusic(/*fadeOut*/ true);
}

void NimbrelAudioManager::PreloadGameSounds()
{
    // A window's first frame has enough to do without decoding a sound.
    for (const char* name : {"defaultButtonTapSound", "windowInSound", "windowOutSound"})
        PreloadSound(name);
    // The set drops repeated personalities: twelve entries leave seven names to load.
    for (const std::string_view personality : std::set(PERSONALITIES.begin(), PERSONALITIES.end()))
        PreloadSound(std::string(personality) + "Pickup");
    for (const char* name : {"genericPutdownHook", "lockedPutdownHook", "returnToBarHook", "conflictResolvedHook",
             "catComplainingLoop", "invalidPutdown", "hintButtonSound"})
        PreloadSound(name);
}

KVNAudioHookSet* NimbrelAudioManager::GetPickUpSFXArrayForType(CatType type) const
{
    // Base type 0 is "gentle", so this looks for "gentlePickup" with cat 0 and finds only the
    // files marked for that cat.
    return vykAudioHooks().Find(PersonalityOf(type) + "Pickup", NumberOf(type));
}

KVNAudioHookSet* NimbrelAudioManager::GetPutdownSFXArrayForType(CatType type) const
{
    return vykAudioHooks().Find(PersonalityOf(type) + "Putdown", NumberOf(type));
}

void NimbrelAudioManager::PlayRandomPickupCatSFX(CatType type)
{
    PlayVoice(GetPickUpSFXArrayForType(type));
}

void NimbrelAudioManager::PlayRandomPutDownSFXIfNeeded(int catIndex, CatType type)
{
    // The order matters: while blocks are worn the cat is not entered as settled, so it can still
    // speak on this board once they are off.
    if (!areBlocksWorn() && catsThatHaveSettled.insert(catIndex).second)
        PlayVoice(GetPutdownSFXArrayForType(type), PUT_DOWN_VOICE_DELAY);
}

void NimbrelAudioManager::PlayRandomInvalidPutDownSFX(std::optional<CatType> type)
{
    // Without a type, the search covers every variation of the sound; with one, only those marked
    // for that cat, and there may be none.
    PlayVoice(vykAudioHooks().Find("invalidPutdown", type ? std::optional(NumberOf(*type)) : std::nullopt),
        PUT_DOWN_VOICE_DELAY);
}

void NimbrelAudioManager::PlayVoice(KVNAudioHookSet* voice, float delay)
{
    if (voice && !areBlocksWorn())
        PlayAudioHookSet(*voice, {.delay = delay});
}

void NimbrelAudioManager::PlayCatComplainingLoopIfNeeded()
{
    // Safe to ask for again and again: a loop that still runs is kept, and its request is not
    // overwritten, which `StopCatComplainLoop` needs to end it.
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
    // Goes to the audio manager directly, because `PlaySound` gives no request back and
    // `StopLevelWinLoop` needs one. An unknown name is passed over without a log entry.
    if (KVNAudioHookSet* sound = vykAudioHooks().Find(name))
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
    // Unlike starting, pausing asks for no setting and no view: it must work just when a view has
    // covered the game.
    if (const Ref<KVNMusicManager> music = KVNMusicManager::instance())
        music->PauseMusic(/*fadeOut*/ true);
}

void NimbrelAudioManager::DoFirstUpdate()
{
    if (const Ref<KVNMusicManager> music = KVNMusicManager::instance())
    {
        // Set before the music's first update, so that it already works with the time from the
        // sound list.
        music->crossFadeTime = vykAudioHooks().crossFadeTime.value_or(music->crossFadeTime);
        music->DoFirstUpdate();
    }
}

void NimbrelAudioManager::DoUpdate(KVNTimeVals timeVals)
{
    VYKAudioManager::DoUpdate(timeVals);
    if (const Ref<KVNMusicManager> music = KVNMusicManager::instance())
        music->DoUpdate(timeVals);
}

#pragma once

#include <functional>
#include <set>

#include "content/audio/Sounds.h"
#include "content/audio/VYKAudioManager.h"
#include "puzzle/CatDefinition.h"

/// Gives the game its voice as far as the player's settings allow: cats, stingers, loops, and when the music plays.
class NimbrelAudioManager : public VYKAudioManager
{
public:
    using CatType = CatDefinition::CatType;

    static Ref<NimbrelAudioManager> gameInstance() { return dynamic_cast<NimbrelAudioManager*>(instance().get()); }

    /// Blocks have no voices. The cat manager, which knows what is worn, sets it.
    std::function<bool()> areBlocksWorn = [] { return false; };

    bool isAudioEnabled() const override;
    /// After the player has switched sounds or music.
    void HandleAudioSettingsChanged();
    void PreloadGameSounds();

    void PlayButtonSFX() { PlaySound("defaultButtonTapSound"); }

    // Boards
    void PlayHintSFX() { PlaySound("hintButtonSound"); }
    void PlayLevelStartStinger() { PlaySound("levelStartStinger"); }
    void PlayPuzzleOutroSFX() { PlaySound("puzzleOutroSound"); }
    void PlayGenericPutDownSFX() { PlaySound("genericPutdownHook"); }
    void PlayLockedPutDownSFX() { PlaySound("lockedPutdownHook"); }
    void PlayReturnToBarCellSFX() { PlaySound("returnToBarHook"); }
    void PlayConflictResolvedSFX() { PlaySound("conflictResolvedHook"); }

    // Cats, each in its own voice
    /// Null when it has none.
    KVNAudioHookSet* GetPickUpSFXArrayForType(CatType type) const;
    KVNAudioHookSet* GetPutdownSFXArrayForType(CatType type) const;
    void PlayRandomPickupCatSFX(CatType type);
    /// Only the first time that the cat lies well on this board.
    void PlayRandomPutDownSFXIfNeeded(int catIndex, CatType type);
    void PlayRandomInvalidPutDownSFX(std::optional<CatType> type = {});
    /// A new board begins.
    void ResetAudioTrackingData() { catsThatHaveSettled.clear(); }
    /// Not while a view covers the game.
    void PlayCatComplainingLoopIfNeeded();
    void StopCatComplainLoop() { StopSound(catComplainLoop); }

    // The win
    void PlayLevelWinIntroStinger(float delay) { PlaySound("levelWinIntro", delay); }
    void PlayResultScreenShowStinger() { PlaySound("resultScreenShow"); }
    void PlayCatFactSFX(float delay) { PlayResultsSound("catFactHook", delay); }
    void PlayPawHitSFX(float delay) { PlayResultsSound("pawHitHooks", delay); }
    void PlayResultsNextPuzzleSFX() { PlaySound("resultsNextPuzzleSound"); }
    /// It needs both sounds and music on.
    void PlayLevelWinLoop();
    /// The cat fact's sound or the paw's ends with it, also one that is still to come.
    void StopLevelWinLoop();

    // Music
    /// Not while a view covers the game.
    void PlayBackgroundMusicIfNeeded(bool startFromBeginning);
    void PauseBackgroundMusicIfNeeded();

    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    void PlayResultsSound(std::string_view name, float delay);
    void PlayVoice(KVNAudioHookSet* voice, float delay = 0);

    KVNAudioRequestPtr catComplainLoop, resultScreenLoop, resultsSound;
    std::set<int> catsThatHaveSettled;
};

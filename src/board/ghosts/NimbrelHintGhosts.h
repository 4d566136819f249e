#pragma once

#include <limits>
#include <vector>

#include "board/skins/NimbrelSkinController.h"

/// Shows where a cat belongs: a pale cat of that kind that breathes, inside a stitched seam.
///
/// A ghost is a cat from the cat manager that keeps still, so it is always sharp and wears the right skin.
class NimbrelHintGhosts : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    static constexpr int INVALID_GHOST_ID = std::numeric_limits<int>::max();

    /// The position is the upper left corner of the cat's shape. Answers the ghost's id.
    int ShowHintGhost(CatDefinition::CatType type, Vector3 position, Vector3 scale, bool fadeIn);
    /// The ghost stands for one that is gone.
    void TakeOverId(int ghostId, int formerId);
    /// An id that isn't shown is ignored.
    void HideHintGhost(int ghostId, bool fadeOut);
    void HideAllHintGhosts(bool fadeOut);
    /// Breathing doesn't count.
    bool IsFading() const;

    void DoUpdate(KVNTimeVals timeVals);

private:
    struct HintGhost
    {
        int id;
        Ref<NimbrelSkinController> cat;
        Ref<MeshRenderer> seam;
        /// From 0 to 1.
        float presence = 0;
        float age = 0;
        bool isFadingOut = false;
    };

    void Paint(const HintGhost& ghost) const;
    void DropFadedGhosts();

    /// It breathes from one to the other in a pulse period.
    Color ghostColor{1, 1, 1, 0.6f}, ghostPulseColor{1, 1, 1, 0.5f};
    float ghostPulsePeriod = 1, ghostFadeTime = 0.25f;
    Color seamColor = Color::white;

    std::vector<HintGhost> ghosts;
    int lastId = 0;
};

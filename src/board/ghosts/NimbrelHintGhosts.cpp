/*
 * Keeps a list of hint ghosts, each a cat borrowed from the cat manager with a seam of its own.
 * `DoUpdate` moves every ghost's presence towards 1, or towards 0 once it is being hidden, and
 * `Paint` turns presence and age into colours. `DropFadedGhosts` then gives back the cats whose
 * fade has ended. Callers hold ids rather than ghosts, so a late call for a ghost that has gone
 * finds nothing.
 */
#include "board/ghosts/NimbrelHintGhosts.h"

#include "board/cats/NimbrelCatManager.h"
#include "board/ghosts/CatOutline.h"
#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"
#include "presentation/tweens/TweenEasing.h"

REGISTER_COMPONENT(NimbrelHintGhosts);

void NimbrelHintGhosts::DeclareFields(FieldList& fields)
{
    fields.Add("ghostColor", &NimbrelHintGhosts::ghostColor);
    fields.Add("ghostPulseColor", &NimbrelHintGhosts::ghostPulseColor);
    fields.Add("ghostPulsePeriod", &NimbrelHintGhosts::ghostPulsePeriod);
    fields.Add("ghostFadeTime", &NimbrelHintGhosts::ghostFadeTime);
    fields.Add("seamColor", &NimbrelHintGhosts::seamColor);
}

int NimbrelHintGhosts::ShowHintGhost(CatDefinition::CatType type, Vector3 position, Vector3 scale, bool fadeIn)
{
    NimbrelCatManager& cats = *NimbrelCatManager::instance();
    const HintGhost ghost{++lastId, cats.FetchCat(type), object().AddChild("hint_seam").AddComponent<MeshRenderer>(),
        fadeIn ? 0.0f : 1.0f};
    const KVN2DBoolArray& shape = cats.catDataDefinitions()->GetDefinitionForType(type).shape();
    CatOutline::Show(*ghost.seam, shape, CatOutline::DrawSeam(shape));

    ghost.cat->object().SetPosition(position);
    ghost.cat->object().SetLocalScale(scale);
    // One unit apart in depth, so that seam and cat don't share a plane.
    ghost.seam->object().SetPosition(position - Vector3(0, 0, 1));
    ghost.seam->object().SetLocalScale(scale);
    // A fetched cat is fully visible; painting now keeps a ghost that fades in from flashing up
    // before its first update.
    Paint(ghost);
    ghosts.push_back(ghost);
    return ghost.id;
}

void NimbrelHintGhosts::TakeOverId(int ghostId, int formerId)
{
    // Only the id changes, while cat, age and fade go on. The former id must have left the list,
    // because a lookup stops at the first match.
    if (const auto ghost = std::ranges::find(ghosts, ghostId, &HintGhost::id); ghost != ghosts.end())
        ghost->id = formerId;
}

void NimbrelHintGhosts::HideHintGhost(int ghostId, bool fadeOut)
{
    const auto ghost = std::ranges::find(ghosts, ghostId, &HintGhost::id);
    if (ghost == ghosts.end())
        return;
    // A fading ghost stays in the list until `DoUpdate` has brought it to 0. Without a fade it is
    // dropped within this call.
    ghost->isFadingOut = true;
    if (!fadeOut)
        ghost->presence = 0;
    DropFadedGhosts();
}

void NimbrelHintGhosts::HideAllHintGhosts(bool fadeOut)
{
    // Goes through a copy, since hiding a ghost can erase it from the list.
    for (const HintGhost& ghost : std::vector(ghosts))
        HideHintGhost(ghost.id, fadeOut);
}

bool NimbrelHintGhosts::IsFading() const
{
    return std::ranges::any_of(ghosts, [](const HintGhost& ghost) { return ghost.isFadingOut || ghost.presence < 1; });
}

void NimbrelHintGhosts::DoUpdate(KVNTimeVals timeVals)
{
    const float step = ghostFadeTime > 0 ? timeVals.deltaGameTime / ghostFadeTime : 1;
    for (HintGhost& ghost : ghosts)
    {
        ghost.age += timeVals.deltaGameTime;
        // Hiding a ghost halfway through its fade-in starts from there: at 0.4 it sinks from 0.4,
        // without a jump.
        ghost.presence = std::clamp(ghost.presence + (ghost.isFadingOut ? -step : step), 0.0f, 1.0f);
        Paint(ghost);
    }
    DropFadedGhosts();
}

void NimbrelHintGhosts::Paint(const HintGhost& ghost) const
{
    const float presence = EaseValue(TweenEasing::IOSEaseInOut, ghost.presence);
    // The breath is 0 at age 0, 1 after one period and 0 again after two, so a full cycle takes
    // two periods.
    const float breath = ghostPulsePeriod > 0 ? (1 - std::cos(glm::pi<float>() * ghost.age / ghostPulsePeriod)) / 2 : 0;
    const Color color = Mix(ghostColor, ghostPulseColor, breath);
    ghost.cat->SetAlpha(presence * color.a);
    // The alpha has already gone to `SetAlpha`; an opaque tint keeps it from counting twice.
    ghost.cat->skinInterface()->SetTint(color.WithAlpha(1));
    ghost.seam->materials.front()->color = seamColor.WithAlpha(seamColor.a * presence);
}

void NimbrelHintGhosts::DropFadedGhosts()
{
    std::erase_if(ghosts,
        [](const HintGhost& ghost)
        {
            if (!ghost.isFadingOut || ghost.presence > 0)
                return false;
            // The cat returns to a shared pool, so the ghost's tint must not go with it to the
            // next user.
            ghost.cat->skinInterface()->SetTint(Color::white);
            NimbrelCatManager::instance()->ReturnCat(ghost.cat);
            ghost.seam->object().SetActive(false);
            ghost.seam->object().Destroy();
            return true;
        });
}

/*
 * Fills the labels of the XP banner and chooses the clip it plays. The header labels all get the
 * same text and font sizes, since they are drawn as one. The bonus part is shown only for a result
 * with an extra bonus, and its text is a Phrase that builds its lines whenever it is asked for
 * them.
 */
#include "progression/steps/VYKExperienceAnimation.h"

#include <algorithm>

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKExperienceAnimation);

void VYKExperienceAnimation::DeclareFields(FieldList& fields)
{
    using Self = VYKExperienceAnimation;
    fields.Need("victoryAnimation", &Self::victoryAnimation);
    fields.Need("standardAnimationClip", &Self::standardAnimationClip);
    fields.Add("bonusAnimationClip", &Self::bonusAnimationClip);
    fields.Need("particleSpawnPos", &Self::particleSpawnPos);
    fields.Add("shouldOverrideFontSize", &Self::shouldOverrideFontSize);
    fields.Need("headerLabels", &Self::headerLabels);
    fields.Add("xpBonusLabelParent", &Self::xpBonusLabelParent);
    fields.Add("xpBonusLabels", &Self::xpBonusLabels);
}

const AnimationClipPtr& VYKExperienceAnimation::GetClipForType(ClipType clipType) const
{
    // BonusLong falls back to the standard clip when the banner has no bonus clip.
    return clipType == ClipType::BonusLong && bonusAnimationClip ? bonusAnimationClip : standardAnimationClip;
}

void VYKExperienceAnimation::SetExperienceText(const Phrase& text, float maxFontSize, float minFontSize)
{
    SetExperienceFont(maxFontSize, minFontSize);
    for (const Ref<Label>& label : headerLabels)
        label->SetText(text);
}

void VYKExperienceAnimation::SetExperienceFont(float maxFontSize, float minFontSize)
{
    // When this is off, the labels keep the sizes they have and both arguments are ignored.
    if (!shouldOverrideFontSize)
        return;
    for (const Ref<Label>& label : headerLabels)
    {
        label->size = maxFontSize;
        label->minSize = minFontSize;
    }
}

void VYKExperienceAnimation::SetExperienceBonusText(const VYKGameWonExpResult& result)
{
    // The parent is switched in both cases, so a banner that is filled again without a bonus hides
    // its old lines.
    if (xpBonusLabelParent)
        xpBonusLabelParent->SetActive(result.HasExtraBonus());
    if (!result.HasExtraBonus())
        return;
    for (const Ref<Label>& label : xpBonusLabels)
        label->SetText(GetBonusXPString(result));
}

Phrase VYKExperienceAnimation::GetBonusXPString(const VYKGameWonExpResult& result)
{
    std::vector<VYKGameWonExpResult::Bonus> bonuses = result.bonusesApplied();
    // The highest enum value comes first; bonuses of the same type keep the order in which they
    // were applied.
    std::ranges::stable_sort(bonuses, std::ranges::greater(), &VYKGameWonExpResult::Bonus::type);
    // The bonuses are captured by value because the Phrase is read after this method has returned.
    // The texts are looked up at each reading, not once here.
    const auto say = [bonuses]
    {
        std::string lines;
        // Other bonuses get no line: three bonuses of which two have priority give two lines, each
        // with a line break at its end.
        for (const VYKGameWonExpResult::Bonus& bonus : bonuses)
            if (VYKGameWonExpResult::IsPriorityBonus(bonus.type))
                lines += Get(GetHeaderBonusText(bonus.type)) + "\n";
        return lines;
    };
    return Phrase(std::function<std::string()>(say));
}

LocKey VYKExperienceAnimation::GetHeaderBonusText(VYKGameWonExpResult::BonusType type)
{
    using enum VYKGameWonExpResult::BonusType;
    switch (type)
    {
    case XpEvent:
        return LocKey::VYK_BONUS_EXP_EARNED_XP_EVENT;
    case PerfectGame:
        return LocKey::VYK_BONUS_EXP_EARNED_PERFECT_GAME;
    case FirstWinOfTheDay:
        return LocKey::VYK_BONUS_EXP_EARNED_FIRST_WIN_OF_THE_DAY;
    case FifthWinOfTheDay:
        return LocKey::VYK_BONUS_EXP_EARNED_FIFTH_WIN_OF_THE_DAY;
    case TenthWinOfTheDay:
        return LocKey::VYK_BONUS_EXP_EARNED_TENTH_WIN_OF_THE_DAY;
    // A type without a text of its own ends here. A new priority bonus needs a case above, or its
    // line is looked up with the invalid key.
    default:
        return LocKey::INVALID_KEY;
    }
}

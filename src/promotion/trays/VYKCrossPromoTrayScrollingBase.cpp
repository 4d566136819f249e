/*
 * Handles what follows when a row of buttons scrolls. Each move of the scroll view reaches
 * OnScroll, which holds the full frame rate, lights the pip for the position, tells a finger from
 * other movement and then triggers impressions. CollectActiveButtons fills the list that paging
 * and the window test work on, so it has to run before UpdatePipAmount can have an effect and
 * before IsButtonInWindow is asked.
 */
#include "promotion/trays/VYKCrossPromoTrayScrollingBase.h"

#include <algorithm>
#include <cmath>

#include "core/app/KVNAppManager.h"
#include "engine/Engine.h"
#include "engine/controls/ScrollView.h"
#include "engine/interface/Image.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/scene/SceneObject.h"
#include "presentation/timers/KVNTimers.h"
#include "promotion/VYKCrossPromoManager.h"
#include "promotion/trays/VYKCrossPromoButton.h"

namespace
{
/// The full frame rate outlasts the last movement by so many seconds.
constexpr float COUNTDOWN_TIMER_DURATION = 0.2f;
constexpr float REFERENCE_POINT_IN_BUTTON = 0.75f;
}  // namespace

void VYKCrossPromoTrayScrollingBase::DeclareFields(FieldList& fields)
{
    VYKCrossPromoTrayElements::DeclareFields(fields);
    using Self = VYKCrossPromoTrayScrollingBase;
    fields.Need("scrollView", &Self::scrollView);
    fields.Need("pipParent", &Self::pipParent);
    fields.Add("pipsEnabled", &Self::pipsEnabled);
    fields.Add("pipOnColor", &Self::pipOnColor);
    fields.Add("pipOffColor", &Self::pipOffColor);
}

void VYKCrossPromoTrayScrollingBase::Init(Action trayReadyCallback, Action trayClosedCallback)
{
    scrollView->onValueChanged.Subscribe(this, &VYKCrossPromoTrayScrollingBase::OnScroll);
    scrollingContent().SetAnchoredPosition(Vector2(0));
    frameRateLimiterTimer = std::make_shared<KVNCountdownTimer>(
        COUNTDOWN_TIMER_DURATION, WhileAlive(this, [this] { frameRateBlocker.End(); }));
    // With pips disabled only their parent is hidden. They are still collected and counted,
    // because HasPips also tells whether there is more than one page.
    pipParent->SetActive(pipsEnabled);
    for (Image* pip : pipParent->GetComponentsInChildren<Image>(/*includeInactive*/ true))
        allPips.push_back(pip);
    VYKCrossPromoTrayElements::Init(std::move(trayReadyCallback), std::move(trayClosedCallback));
}

bool VYKCrossPromoTrayScrollingBase::IsCrossPromoTrayReady() const
{
    // Without any buttons this is false, where the test of the base class would be true.
    return std::ranges::any_of(crossPromoButtons, &VYKCrossPromoButton::IsCrossPromoButtonReady);
}

UIRect& VYKCrossPromoTrayScrollingBase::scrollingContent() const
{
    return *scrollView->content;
}

void VYKCrossPromoTrayScrollingBase::CollectActiveButtons()
{
    activeCrossPromoButtons.clear();
    for (const Ref<VYKCrossPromoButton>& button : crossPromoButtons)
        if (button->UpdateVisibility())
            activeCrossPromoButtons.push_back(button);
}

bool VYKCrossPromoTrayScrollingBase::IsButtonInWindow(std::size_t index, float windowLeft) const
{
    // The content is split into equal shares, one for each active button. With 4 buttons on 800
    // units, the button at index 1 has its point at 1.75 / 4 * 800 = 350, which a window from 0 to
    // 500 contains, while index 2 lies at 550 and is outside.
    const float share =
        (static_cast<float>(index) + REFERENCE_POINT_IN_BUTTON) / static_cast<float>(activeCrossPromoButtons.size());
    const float point = share * scrollingContent().size().x;
    return windowLeft < point && point < windowLeft + trayContentContainer->size().x;
}

// Scrolling

void VYKCrossPromoTrayScrollingBase::OnScroll(Vector2 normalizedPosition)
{
    KeepFullFrameRate();
    if (HasPips())
    {
        const float count = static_cast<float>(pips.size());
        // With 3 pips, 0.5 gives 1.5 and so index 1, while 1.0 gives 3 and is clamped to 2.
        // Overshooting below 0 stays at the first.
        SetActivePip(static_cast<std::size_t>(std::clamp(normalizedPosition.x * count, 0.0f, count - 1)));
    }
    if (IsFingerOnTray())
    {
        // Comes before the impressions below, so that a subclass holding them back until the
        // player scrolls can release them for this very event.
        OnScrolledByPlayer();
        if (!std::exchange(hasSentAnalyticsEvent, true))
            VYKCrossPromoManager::instance()->trayScrolled.Trigger();
    }
    TriggerImpressionOnVisibleButtons();
}

void VYKCrossPromoTrayScrollingBase::KeepFullFrameRate()
{
    // Each scroll event puts the end off to a full countdown from now, so one blocker lasts for
    // the whole movement.
    frameRateLimiterTimer->SetTime(COUNTDOWN_TIMER_DURATION);
    if (frameRateLimiterTimer->currentState() == KVNTimerBase::States::Running)
        return;
    frameRateBlocker = KVNAppManager::instance()->frameRateLimiter().AddFrameRateLimiterBlocker([] { return true; });
    frameRateLimiterTimer->SetTimerState(KVNTimerBase::States::NotStarted);
    frameRateLimiterTimer->Start();
}

bool VYKCrossPromoTrayScrollingBase::IsFingerOnTray() const
{
    const std::vector<Touch>& touches = Engine::instance().input().touches();
    return !touches.empty() && touches.front().phase != TouchPhase::Ended &&
           touches.front().phase != TouchPhase::Cancelled && IsScreenPointOnTray(touches.front().position);
}

// Pips

void VYKCrossPromoTrayScrollingBase::InitializePips()
{
    UpdatePipAmount();
    hasSetUpPips = true;
}

void VYKCrossPromoTrayScrollingBase::UpdatePipAmount()
{
    if (activeCrossPromoButtons.empty())
        return;
    const std::size_t numPages = CountPages(), former = pips.size();
    pips = allPips;
    pips.resize(numPages > 1 ? std::min(numPages, allPips.size()) : 0);
    for (std::size_t index = 0; index < allPips.size(); ++index)
        allPips[index]->object().SetActive(index < pips.size());
    // An unchanged count leaves the lit pip as it is, for example after a turn of the device.
    if (pips.size() != former)
        SetActivePip(0);
}

std::size_t VYKCrossPromoTrayScrollingBase::CountPages() const
{
    const float width = activeCrossPromoButtons.front()->rect().size().x;
    const float step = width + trayButtonsLayoutGroup->spacing();
    if (step <= 0)
        return 1;
    // The first button is taken off beforehand because no spacing precedes it, hence the + 1
    // below. With a width of 100, a spacing of 20, a left padding of 30 and a root 500 wide, 370 /
    // 120 gives 3 + 1 = 4: up to 4 buttons make one page, 5 to 8 make two, more make three.
    const float room = trayRootContainer->size().x - width - static_cast<float>(trayButtonsLayoutGroup->padding().left);
    const float numFitting = std::floor(room / step) + 1;
    const float numButtons = static_cast<float>(activeCrossPromoButtons.size());
    if (numButtons <= numFitting)
        return 1;
    return numButtons <= 2 * numFitting ? 2 : 3;
}

void VYKCrossPromoTrayScrollingBase::SetActivePip(std::size_t index)
{
    for (std::size_t each = 0; each < pips.size(); ++each)
        pips[each]->SetColor(each == index ? pipOnColor : pipOffColor);
}

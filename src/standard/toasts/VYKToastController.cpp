#include "standard/toasts/VYKToastController.h"

#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKToastController);

void VYKToastController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutUI::DeclareFields(fields);
    fields.Add("tweenDuration", &VYKToastController::tweenDuration);
    fields.Add("tweenCurve", &VYKToastController::tweenCurve);
}

void VYKToastController::ConfigToast(const VYKToastBaseConfig& config)
{
    for (const auto& layout : GetInstancedLayouts())
        layout->ConfigToast(config);
}

void VYKToastController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    KVNMultiLayoutUI::HandleLayoutChanged(currentLayout);
    SetPresence(presence);
}

void VYKToastController::Slide(float from, float to, std::function<void()> onComplete)
{
    const auto move = [toast = Ref(this)](float newPresence)
    {
        if (toast)
            toast->SetPresence(newPresence);
    };
    move(from);
    KVNFloatValueTweener::GetPooledTween(
        from, to, move, {.duration = tweenDuration, .onComplete = std::move(onComplete), .animationCurve = tweenCurve})
        ->Start();
}

void VYKToastController::SetPresence(float newPresence)
{
    presence = newPresence;
    currentlyDisplayedElement()->ShowPresence(presence);
}

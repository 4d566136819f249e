#include "presentation/KVNLoadingIndicator.h"

#include "engine/Button.h"
#include "presentation/Stage.h"

namespace
{
struct Loading : Stage
{
    KVNLoadingIndicator& indicator = MakeIndicator();
    SceneObject& blocker = *canvas.Find("blocker");
    SceneObject& cancelButton = *canvas.Find("indicator/cancel");
    std::string ended;

    Loading()
    {
        indicator.setVisibilityDelegate = [this](bool visible)
        { visible ? ui.ShowView(indicator) : void(ui.DismissView(indicator)); };
    }

    /// As a screen file would: the blocker lies within.
    KVNLoadingIndicator& MakeIndicator()
    {
        SceneObject& object = MakeRect(canvas, "indicator");

        return object.AddComponent<KVNLoadingIndicator>();
    }

    unsigned Start(const char* name, bool isCancelable = true)
    {
        return indicator.StartLoading(
            [this, name] { ended += name; }, KVNLoadingIndicator::DEFAULT_DISPLAY_DELAY, isCancelable);
    }
};
}  // namespace

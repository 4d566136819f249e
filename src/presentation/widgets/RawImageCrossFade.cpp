/*
 * Draws an image's former texture over the new one with falling opacity. DoDraw notices the change
 * and restarts the clock, which DoFrame advances until the former texture can be let go.
 */
#include "presentation/widgets/RawImageCrossFade.h"

#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"
#include "engine/interface/RawImage.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(RawImageCrossFade);

void RawImageCrossFade::DeclareFields(FieldList& fields)
{
    fields.Need("image", &RawImageCrossFade::image);
    fields.Add("delay", &RawImageCrossFade::delay);
    fields.Add("duration", &RawImageCrossFade::duration);
}

void RawImageCrossFade::DoFrame(float deltaTime)
{
    seconds += deltaTime;
    if (seconds >= delay + duration)
        former = nullptr;
}

void RawImageCrossFade::DoDraw(Painter& painter)
{
    // Only now: the texture may have been changed after our frame hook.
    if (image->texture() != shown)
    {
        // The first texture has no forerunner, so nothing fades. A change during a fade drops the
        // older texture and starts over with the one just replaced.
        former = std::exchange(shown, image->texture());
        seconds = 0;
    }
    if (!former)
        return;
    // With the default times, 0.25 seconds give 0.5. A duration of 0 doesn't reach the division,
    // as DoFrame has dropped the texture by then.
    const float alpha = seconds <= delay ? 1 : 1 - (seconds - delay) / duration;
    const Vector2 corner = image->uvRect.position() * image->tiling, size = image->uvRect.size() * image->tiling;
    painter.AddTexture(*former, rect().rect(), {corner.x, corner.y, size.x, size.y},
        painter.PaintFor(image->color().WithAlpha(image->color().a * alpha)));
}

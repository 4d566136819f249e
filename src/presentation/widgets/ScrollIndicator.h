#pragma once

#include "engine/scene/Component.h"

class Graphic;
class ScrollView;
class UIRect;

/// Shows how much of the vertical list above it is hidden, and where: by a thumb on a bar, and by a fade at each end
/// behind which there is more. A list that fits shows none of them.
class ScrollIndicator : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void DoEnable() override;
    void DoFrame(float deltaTime) override;

private:
    void Refresh();

    Ref<UIRect> bar, thumb;
    Ref<Graphic> upperFade, lowerFade;
    float shortestThumb = 120;

    Ref<ScrollView> list;
};

#pragma once

#include <type_traits>
#include <vector>

#include "engine/interface/Image.h"
#include "engine/scene/ComponentClass.h"

/// Shows one of several pictures, chosen by its number or by an enumeration's value.
class KVNHotSwapImage : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    const std::vector<SpritePtr>& bank() const { return _bank; }
    void SetBank(std::vector<SpritePtr> bank);

    void SwapTo(int index);
    template <class Enum>
    requires std::is_enum_v<Enum>
    void SwapTo(Enum value) { SwapTo(static_cast<int>(value)); }
    int GetCurrentHotSwapImageIndex() const { return currentHotSwapIndex; }

private:
    std::vector<SpritePtr> _bank;
    /// The object's own when data names none.
    Ref<Image> targetImage;
    int currentHotSwapIndex = 0;
};

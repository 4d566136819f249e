#pragma once

#include <type_traits>

#include "engine/interface/Image.h"
#include "engine/scene/ComponentClass.h"
#include "presentation/widgets/KVNHotSwapImageBank.h"

/// Shows one picture of a bank, chosen by its number or by an enumeration's value.
class KVNHotSwapImage : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    const std::shared_ptr<const KVNHotSwapImageBank>& bank() const { return _bank; }
    void SetBank(std::shared_ptr<const KVNHotSwapImageBank> bank);
    /// The object's own when data names none.
    Ref<Image> targetImage() const;

    void SwapTo(int index);
    template <class Enum>
    requires std::is_enum_v<Enum>
    void SwapTo(Enum value) { SwapTo(static_cast<int>(value)); }
    int GetCurrentHotSwapImageIndex() const { return currentHotSwapIndex; }

private:
    std::shared_ptr<const KVNHotSwapImageBank> _bank;
    Ref<Image> _targetImage;
    int currentHotSwapIndex = 0;
};

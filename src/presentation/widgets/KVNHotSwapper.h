#pragma once

#include <algorithm>
#include <memory>
#include <type_traits>

#include "core/flow/KVNLogger.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/SceneObject.h"

/// Shows one item of a bank, chosen by its number or by an enumeration's value.
template <class HotSwappedType, class HotSwapBankType>
class KVNHotSwapper : public Component
{
public:
    using BankPtr = std::shared_ptr<const HotSwapBankType>;

    const BankPtr& bank() const { return _bank; }
    /// Nothing else is shown until the next swap.
    void SetBank(BankPtr bank)
    {
        if (_bank == bank)
            return;
        _bank = std::move(bank);
        currentHotSwapIndex = _bank ? std::min(currentHotSwapIndex, std::max(0, _bank->Count() - 1)) : 0;
    }

    virtual void SwapTo(int index) = 0;
    template <class Enum>
    requires std::is_enum_v<Enum>
    void SwapTo(Enum value) { SwapTo(static_cast<int>(value)); }
    int GetCurrentHotSwapImageIndex() const { return currentHotSwapIndex; }

protected:
    /// Null, and logged, when that can't be shown.
    const HotSwappedType* Take(int index, bool hasTarget)
    {
        if (hasTarget && _bank && index >= 0 && index < _bank->Count())
            return &(*_bank)[currentHotSwapIndex = index];
        KVNLogger::LogErrorFormat(
            "{0} can not swap to index {1}. Make sure the index is in range and it is setup for hotswapping!",
            object().name, index);
        return nullptr;
    }

    BankPtr _bank;

private:
    int currentHotSwapIndex = 0;
};

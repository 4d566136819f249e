#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/ValueTypes.h"

/// Prepared assets, of which one at a time is shown, chosen by its index. A bank's file lists them:
/// `{"items": ["ui/crown.svg", "ui/paw.svg"]}`.
template <class HotSwappedType>
class KVNHotSwapBank
{
public:
    virtual ~KVNHotSwapBank() = default;

    std::vector<HotSwappedType> items;

    /// Afterwards it has that many empty places.
    virtual void Initialize(int size) { items.assign(static_cast<std::size_t>(size), {}); }
    int Count() const { return static_cast<int>(items.size()); }
    /// Throws for an index outside the bank.
    const HotSwappedType& operator[](int index) const { return items.at(static_cast<std::size_t>(index)); }

protected:
    /// From the assets folder. Throws when the file is missing or broken, or doesn't fill a bank that has its places
    /// already.
    template <class Bank>
    static std::shared_ptr<const Bank> LoadAs(const std::string& path);
};

// How a bank's file is read: item by item, each kind in its own way.
void ForEachHotSwapItem(const std::string& path, const std::function<void(const Json&)>& read);
template <class HotSwappedType>
HotSwappedType HotSwapItemFrom(const Json& item);

template <class HotSwappedType>
template <class Bank>
std::shared_ptr<const Bank> KVNHotSwapBank<HotSwappedType>::LoadAs(const std::string& path)
{
    auto bank = std::make_shared<Bank>();
    if constexpr (requires { bank->Initialize(); })
        bank->Initialize();
    std::vector<HotSwappedType> items;
    ForEachHotSwapItem(path, [&](const Json& item) { items.push_back(HotSwapItemFrom<HotSwappedType>(item)); });
    if (bank->Count() > 0 && items.size() != bank->items.size())
        throw FieldError("Bank " + path + ": Expected " + std::to_string(bank->Count()) + " items");
    bank->items = std::move(items);
    return bank;
}

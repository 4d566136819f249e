#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/data/EnumNames.h"
#include "engine/pictures/Sprite.h"

/// Prepared assets, of which one at a time is shown, chosen by its index.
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
};

/// A bank of sprites. Its file lists their paths: `{"items": ["ui/crown.svg", "ui/paw.svg"]}`.
class KVNHotSwapImageBank : public KVNHotSwapBank<SpritePtr>
{
public:
    /// From the assets folder. Throws when the file is missing or broken.
    static std::shared_ptr<const KVNHotSwapImageBank> Load(const std::string& path);

protected:
    /// A bank that has places already must find as many in the file.
    void ReadItems(const std::string& path);
};

/// A bank of sprites with a place for each value of an enumeration.
template <class EnumType>
class KVNTypedHotSwapImageBank : public KVNHotSwapImageBank
{
public:
    using KVNHotSwapImageBank::Initialize;
    using KVNHotSwapImageBank::operator[];

    virtual void Initialize() { Initialize(static_cast<int>(NamesOf(EnumType{}).size())); }
    virtual const SpritePtr& operator[](EnumType value) const { return (*this)[static_cast<int>(value)]; }

protected:
    KVNTypedHotSwapImageBank() = default;

    /// Throws unless the file has one sprite for each value.
    template <class Bank>
    static std::shared_ptr<const Bank> LoadAs(const std::string& path)
    {
        auto bank = std::make_shared<Bank>();
        bank->Initialize();
        bank->ReadItems(path);
        return bank;
    }
};

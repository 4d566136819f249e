/*
 * Defines the banks for sprites, textures and pictures with texts, and a base for sprite banks
 * that are indexed by an enumeration. Each Load passes its own class to LoadAs, which creates the
 * bank, reads the file and returns it as const.
 */
#pragma once

#include "engine/pictures/Sprite.h"
#include "presentation/controls/KVNTextGraphicPair.h"
#include "presentation/widgets/KVNHotSwapBank.h"

// These specialisations must be declared before LoadAs is instantiated with their types; otherwise
// the compiler would take the general template there.
template <>
SpritePtr HotSwapItemFrom<SpritePtr>(const Json& item);
template <>
TexturePtr HotSwapItemFrom<TexturePtr>(const Json& item);
template <>
KVNTextGraphicDefinition HotSwapItemFrom<KVNTextGraphicDefinition>(const Json& item);

class KVNHotSwapImageBank : public KVNHotSwapBank<SpritePtr>
{
public:
    static std::shared_ptr<const KVNHotSwapImageBank> Load(const std::string& path)
    {
        return LoadAs<KVNHotSwapImageBank>(path);
    }
};

class KVNHotSwapTextureBank : public KVNHotSwapBank<TexturePtr>
{
public:
    static std::shared_ptr<const KVNHotSwapTextureBank> Load(const std::string& path)
    {
        return LoadAs<KVNHotSwapTextureBank>(path);
    }
};

/// A bank of pictures with texts. An item has two parts: `{"sprite": "ui/crown.svg", "text": "@VYK_OK"}`.
class KVNHotSwapTextGraphicDefinitionBank : public KVNHotSwapBank<KVNTextGraphicDefinition>
{
public:
    static std::shared_ptr<const KVNHotSwapTextGraphicDefinitionBank> Load(const std::string& path)
    {
        return LoadAs<KVNHotSwapTextGraphicDefinitionBank>(path);
    }
};

/// A bank of sprites with a place for each value of an enumeration.
template <class EnumType>
class KVNTypedHotSwapImageBank : public KVNHotSwapImageBank
{
public:
    using KVNHotSwapImageBank::Initialize;
    using KVNHotSwapImageBank::operator[];

    // LoadAs calls this overload where a bank has it. The places made here then fix the number of
    // items: with three names, a file with two or four is refused.
    virtual void Initialize() { Initialize(static_cast<int>(NamesOf(EnumType{}).size())); }
    // The value itself is the index, so the enumeration must count up from 0 in the order of the
    // file's items.
    virtual const SpritePtr& operator[](EnumType value) const { return (*this)[static_cast<int>(value)]; }

protected:
    KVNTypedHotSwapImageBank() = default;
};

#pragma once

#include <functional>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/pictures/Sprite.h"
#include "engine/text/Phrase.h"

class KVNHotSwapImageBank;

class Culture;

// What the rows of a list say, and how they read and change their owner's data. The rows of all layouts share them.

struct VYKListViewEntryModelBase
{
    explicit VYKListViewEntryModelBase(std::string ID) : ID(std::move(ID)) {}
    virtual ~VYKListViewEntryModelBase() = default;
    /// The class of the rows that show it.
    virtual std::type_index viewType() const = 0;

    /// For lookups, and the name of its rows' objects.
    std::string ID;
};

using VYKListViewEntryModelPtr = std::shared_ptr<VYKListViewEntryModelBase>;
using VYKListViewEntries = std::vector<VYKListViewEntryModelPtr>;

/// Folds the rows that follow it, up to the next header.
struct VYKListViewEntryModelHeader : VYKListViewEntryModelBase
{
    VYKListViewEntryModelHeader(std::string ID, Phrase header);
    /// One that starts as the flag says and writes each change back. The flag has to outlive it.
    VYKListViewEntryModelHeader(std::string ID, Phrase header, bool& isKeptCollapsed);
    std::type_index viewType() const override;

    Phrase header;
    bool isCollapsed = false;
    bool isCollapsible = true;
    std::function<void(bool isCollapsed)> collapsibleStatusChanged;
};

struct KVNListViewEntryModelSpacer : VYKListViewEntryModelBase
{
    using VYKListViewEntryModelBase::VYKListViewEntryModelBase;
    std::type_index viewType() const override;
};

/// A row with a name, and perhaps a smaller line below it.
struct VYKListViewEntryModelSettingBase : VYKListViewEntryModelBase
{
    VYKListViewEntryModelSettingBase(std::string ID, Phrase name);
    /// Whether the whole row is a button.
    virtual bool interactable() const { return false; }

    Phrase name, description;
    std::function<void()> onSelected, onLongPressed;
};

struct VYKListViewEntryModelLink : VYKListViewEntryModelSettingBase
{
    VYKListViewEntryModelLink(std::string ID, Phrase name, std::function<void()> action);
    std::type_index viewType() const override;
    bool interactable() const override { return true; }

    /// Null for the pictures of the row's template.
    std::shared_ptr<const KVNHotSwapImageBank> iconImageBank;
    /// Below 0 for no icon.
    int iconImageIndex = -1;
};

struct VYKListViewEntryModelStat : VYKListViewEntryModelSettingBase
{
    using Stat = std::function<std::string(const Culture& culture)>;

    VYKListViewEntryModelStat(std::string ID, Phrase name, Stat stat);
    std::type_index viewType() const override;

    Stat stat;
};

struct VYKListViewEntryModelToggle : VYKListViewEntryModelSettingBase
{
    VYKListViewEntryModelToggle(std::string ID, Phrase name, std::function<bool()> get, std::function<void(bool)> set);
    std::type_index viewType() const override;
    bool interactable() const override { return true; }

    std::function<bool()> getCheckBoxValue;
    std::function<void(bool)> setCheckBoxValue;
    /// Then the player can switch it on, but not off.
    bool displayAsRadioButton = false;
};

/// One of several options, chosen by its index.
struct VYKListViewEntryModelToggleGroup : VYKListViewEntryModelSettingBase
{
    VYKListViewEntryModelToggleGroup(std::string ID, Phrase name, std::vector<Phrase> options, std::function<int()> get,
        std::function<void(int)> set);
    std::type_index viewType() const override;

    std::vector<Phrase> multiSelectionOptions;
    std::function<int()> getSelection;
    std::function<void(int)> setSelection;
};

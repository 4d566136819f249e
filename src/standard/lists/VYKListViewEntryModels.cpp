/*
 * Builds the entries of a list and names the row class for each kind. Apart from a header's
 * collapsed flag, they hold no state of the owner's, only the functions that read and change it.
 * VYKListViewElements compares viewType with the classes of its row templates, so each answer here
 * has to be the exact class of a template's row. The row classes are included here, since typeid
 * needs them complete, and the entries' header stays free of them.
 */
#include "standard/lists/VYKListViewEntryModels.h"

#include "standard/lists/VYKListViewEntryViewHeader.h"
#include "standard/lists/VYKListViewEntryViews.h"

VYKListViewEntryModelHeader::VYKListViewEntryModelHeader(std::string ID, Phrase header)
    : VYKListViewEntryModelBase(std::move(ID)), header(std::move(header))
{
}

VYKListViewEntryModelHeader::VYKListViewEntryModelHeader(std::string ID, Phrase header, bool& isKeptCollapsed)
    : VYKListViewEntryModelHeader(std::move(ID), std::move(header))
{
    // The flag is read this once; if the owner changes it later, the entry does not notice.
    isCollapsed = isKeptCollapsed;
    // Captures the owner's variable itself, not the parameter, so it still works after the
    // constructor has returned. Assigning another function to collapsibleStatusChanged ends the
    // writing back.
    collapsibleStatusChanged = [&isKeptCollapsed](bool collapsed) { isKeptCollapsed = collapsed; };
}

VYKListViewEntryModelSettingBase::VYKListViewEntryModelSettingBase(std::string ID, Phrase name)
    : VYKListViewEntryModelBase(std::move(ID)), name(std::move(name))
{
}

VYKListViewEntryModelLink::VYKListViewEntryModelLink(std::string ID, Phrase name, std::function<void()> action)
    : VYKListViewEntryModelSettingBase(std::move(ID), std::move(name))
{
    // Belongs to the base class, so it cannot stand in the initializer list.
    onSelected = std::move(action);
}

// Keeps the function and not its text, so that each call can give the present value in the culture
// it is passed.
VYKListViewEntryModelStat::VYKListViewEntryModelStat(std::string ID, Phrase name, Stat stat)
    : VYKListViewEntryModelSettingBase(std::move(ID), std::move(name)), stat(std::move(stat))
{
}

VYKListViewEntryModelToggle::VYKListViewEntryModelToggle(
    std::string ID, Phrase name, std::function<bool()> get, std::function<void(bool)> set)
    : VYKListViewEntryModelSettingBase(std::move(ID), std::move(name)), getCheckBoxValue(std::move(get)),
      setCheckBoxValue(std::move(set))
{
}

// The selection is an index into the options, so putting them in another order changes what an
// index kept by the owner means.
VYKListViewEntryModelToggleGroup::VYKListViewEntryModelToggleGroup(
    std::string ID, Phrase name, std::vector<Phrase> options, std::function<int()> get, std::function<void(int)> set)
    : VYKListViewEntryModelSettingBase(std::move(ID), std::move(name)), multiSelectionOptions(std::move(options)),
      getSelection(std::move(get)), setSelection(std::move(set))
{
}

std::type_index VYKListViewEntryModelHeader::viewType() const
{
    return typeid(VYKListViewEntryViewHeader);
}

std::type_index KVNListViewEntryModelSpacer::viewType() const
{
    return typeid(VYKListViewEntryViewSpacer);
}

std::type_index VYKListViewEntryModelLink::viewType() const
{
    return typeid(VYKListViewEntryViewLink);
}

std::type_index VYKListViewEntryModelStat::viewType() const
{
    return typeid(VYKListViewEntryViewStat);
}

std::type_index VYKListViewEntryModelToggle::viewType() const
{
    return typeid(VYKListViewEntryViewToggle);
}

std::type_index VYKListViewEntryModelToggleGroup::viewType() const
{
    return typeid(VYKListViewEntryViewToggleGroup);
}

/*
 * Declares the plain rows of a list view. The setting base holds the labels and the button and
 * handles presses; link, stat, toggle and toggle group derive from it and extend its DeclareFields
 * and Refresh. The spacer adds nothing to the entry base.
 */
#pragma once

#include "standard/lists/VYKListViewEntryBase.h"

class KVNHotSwapImage;
class KVNLongPressButton;
class KVNToggleGroup;
class Label;
class Toggle;

// The rows that have nothing to fold: one class for each kind of entry.

class VYKListViewEntryViewSpacer : public VYKListViewEntryBase
{
};

class VYKListViewEntryViewSettingBase : public VYKListViewEntryBase
{
public:
    static void DeclareFields(FieldList& fields);

    void Refresh() override;
    void AddBadgeToButton(const Template& badgeTemplate, int count) override;
    void RemoveBadgeFromButton() override;

    void DoCreate() override;

protected:
    // Runs the entry's onSelected. A derived row overrides it to do something else on a press and
    // needs no subscription of its own.
    virtual void ListEntryPressed();

private:
    void ListEntryLongPressed();
    void ShowDescription(const Phrase& description);

    // The name label is required; the description label may be missing, which ShowDescription
    // allows for.
    Ref<Label> nameLabel, descriptionLabel;
    /// The whole row.
    Ref<KVNLongPressButton> button;
};

class VYKListViewEntryViewLink : public VYKListViewEntryViewSettingBase
{
public:
    static void DeclareFields(FieldList& fields);
    void Refresh() override;

private:
    // Optional: without it Refresh stops after the base part.
    Ref<KVNHotSwapImage> icon;
};

class VYKListViewEntryViewStat : public VYKListViewEntryViewSettingBase
{
public:
    static void DeclareFields(FieldList& fields);
    void Refresh() override;

private:
    Ref<Label> statLabel;
};

class VYKListViewEntryViewToggle : public VYKListViewEntryViewSettingBase
{
public:
    static void DeclareFields(FieldList& fields);
    void Refresh() override;

private:
    void ListEntryPressed() override;

    /// They only show the state; the row takes the finger.
    Ref<Toggle> checkBox, radioCheckBox;
};

class VYKListViewEntryViewToggleGroup : public VYKListViewEntryViewSettingBase
{
public:
    static void DeclareFields(FieldList& fields);
    void Refresh() override;

private:
    void OnMultiSelectionValueChanged(int index);

    Ref<KVNToggleGroup> toggleGroup;
    // Handed to Populate; 3 holds unless the row's fields set another value.
    int minWidthInToggles = 3;
};

/*
 * Joins the scene's labels and pictures to the display objects that know how to fill them. Callers
 * work through one interface, and can compare the display object it gives with the one a goal
 * names to find the part that suits. Templates stack up the abilities: words at the base, then a
 * picture, then progress, and the classes at the end pick the combinations. Configuring fills
 * words and picture but not the progress, which needs a call of its own.
 */
#pragma once

#include "engine/data/Fields.h"
#include "events/objectives/VYKObjectiveGoal.h"
#include "events/objectives/VYKObjectiveHeaderDisplaySO.h"
#include "events/objectives/VYKObjectiveHeaderParts.h"

/// A part of the header that can show one kind of objective.
class VYKIObjectiveHeader
{
public:
    // Lets a part be destroyed through a pointer to this interface.
    virtual ~VYKIObjectiveHeader() = default;

    virtual void ConfigureObjectiveDisplay(const VYKObjectiveGoal& goal) = 0;
    virtual void UpdateObjectiveProgressDisplay(const VYKObjectiveGoal& goal) = 0;
    virtual void SetObjectiveDisplayAchievedState(bool isAchieved) = 0;
    /// Which kind it is.
    virtual std::shared_ptr<const VYKObjectiveHeaderDisplayBaseSO> GetHeaderDisplaySO() const = 0;
    virtual void SetActive(bool active) = 0;
};

// `DisplaySO` has to offer `SetText` and to derive from the base display object, as
// `GetHeaderDisplaySO` returns it as such. Keeping the exact type lets the layers above call what
// only their kind offers.
template <class DisplaySO>
class VYKObjectiveHeaderDisplayBase : public Component, public VYKIObjectiveHeader
{
public:
    static void DeclareFields(FieldList& fields)
    {
        // Both are used without a check when configuring, so the data has to name them.
        fields.Need("objectiveDescription", &VYKObjectiveHeaderDisplayBase::objectiveDescription);
        fields.Need("objectiveHeaderDisplaySO", &VYKObjectiveHeaderDisplayBase::objectiveHeaderDisplaySO);
    }

    void ConfigureObjectiveDisplay(const VYKObjectiveGoal& goal) override
    {
        objectiveHeaderDisplaySO->SetText(*objectiveDescription, goal);
    }
    // Words alone have no progress to show; `VYKObjectiveHeaderDisplayProgress` overrides this.
    void UpdateObjectiveProgressDisplay(const VYKObjectiveGoal&) override {}
    void SetObjectiveDisplayAchievedState(bool) override {}
    std::shared_ptr<const VYKObjectiveHeaderDisplayBaseSO> GetHeaderDisplaySO() const override
    {
        return objectiveHeaderDisplaySO;
    }
    void SetActive(bool active) override { object().SetActive(active); }

protected:
    Ref<VYKObjectiveHeaderDescription> objectiveDescription;
    std::shared_ptr<const DisplaySO> objectiveHeaderDisplaySO;
};

template <class DisplaySO>
class VYKObjectiveHeaderDisplayImageBase : public VYKObjectiveHeaderDisplayBase<DisplaySO>
{
public:
    static void DeclareFields(FieldList& fields)
    {
        // Static methods aren't dispatched, so each layer has to call the one below, or the fields
        // of that layer would not be declared.
        VYKObjectiveHeaderDisplayBase<DisplaySO>::DeclareFields(fields);
        fields.Add("objectiveImage", &VYKObjectiveHeaderDisplayImageBase::objectiveImage);
    }

    void ConfigureObjectiveDisplay(const VYKObjectiveGoal& goal) override
    {
        // The override replaces the base's method, so without this call the words would not be
        // set.
        VYKObjectiveHeaderDisplayBase<DisplaySO>::ConfigureObjectiveDisplay(goal);
        // The picture is optional; without it the words still appear.
        if (objectiveImage)
            this->objectiveHeaderDisplaySO->SetImage(*objectiveImage, goal);
    }

private:
    Ref<VYKObjectiveHeaderImage> objectiveImage;
};

/// Adds how much is done, or the time that is left, to one of the above.
template <class Base>
class VYKObjectiveHeaderDisplayProgress : public Base
{
public:
    static void DeclareFields(FieldList& fields)
    {
        Base::DeclareFields(fields);
        fields.Need("objectiveProgressLabel", &VYKObjectiveHeaderDisplayProgress::objectiveProgressLabel);
    }

    // Needs a display object that can write progress, so `Base` must be built on one of the stat
    // kinds. The call is virtual: an asset of the matching time kind, which derives from the stat
    // kind, writes the time left through the same class.
    void UpdateObjectiveProgressDisplay(const VYKObjectiveGoal& goal) override
    {
        this->objectiveHeaderDisplaySO->UpdateObjectiveProgressDisplay(*objectiveProgressLabel, goal);
    }

private:
    Ref<Label> objectiveProgressLabel;
};

class VYKObjectiveHeaderDisplayDescription : public VYKObjectiveHeaderDisplayBase<VYKObjectiveHeaderDisplayBaseSO>
{
};

class VYKObjectiveHeaderDisplayImage : public VYKObjectiveHeaderDisplayImageBase<VYKObjectiveHeaderDisplayImageSO>
{
};

// Shows a count or the time left, depending on the display object the data names.
class VYKObjectiveHeaderDisplayStat
    : public VYKObjectiveHeaderDisplayProgress<VYKObjectiveHeaderDisplayBase<VYKObjectiveHeaderDisplayStatSO>>
{
};

// The picture layer lies under the progress layer, so configuring sets words and picture, and
// updating writes the label.
class VYKObjectiveHeaderDisplayImageStat
    : public VYKObjectiveHeaderDisplayProgress<VYKObjectiveHeaderDisplayImageBase<VYKObjectiveHeaderDisplayImageStatSO>>
{
};

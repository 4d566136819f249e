#pragma once

#include "engine/data/DataObject.h"
#include "engine/text/Phrase.h"

class Label;
class VYKObjectiveGoal;
class VYKObjectiveHeaderDescription;
class VYKObjectiveHeaderImage;

// The ways in which the header can show what a deal asks for. A goal and the part of the header that suits it name the
// same file in `assets`, and so find each other.

/// Shows an objective in words.
class VYKObjectiveHeaderDisplayBaseSO : public DataObject
{
public:
    virtual void SetText(VYKObjectiveHeaderDescription& headerDescription, const VYKObjectiveGoal& goal) const;
    static Phrase GetGoalDisplayDescription(const VYKObjectiveGoal& goal);
};

/// Shows an objective in words and with a picture.
class VYKObjectiveHeaderDisplayImageSO : public VYKObjectiveHeaderDisplayBaseSO
{
public:
    virtual void SetImage(VYKObjectiveHeaderImage& headerImage, const VYKObjectiveGoal& goal) const;
};

/// Shows an objective in words and with how much is done: "12/40".
class VYKObjectiveHeaderDisplayStatSO : public VYKObjectiveHeaderDisplayBaseSO
{
public:
    virtual void UpdateObjectiveProgressDisplay(Label& progressLabel, const VYKObjectiveGoal& goal) const;
};

/// Shows an objective in words and with the time that is left.
class VYKObjectiveHeaderDisplayTimeSO : public VYKObjectiveHeaderDisplayStatSO
{
public:
    void UpdateObjectiveProgressDisplay(Label& progressLabel, const VYKObjectiveGoal& goal) const override;
};

/// Shows an objective with a picture and how much is done. Once it is achieved, that is all of it.
class VYKObjectiveHeaderDisplayImageStatSO : public VYKObjectiveHeaderDisplayImageSO
{
public:
    virtual void UpdateObjectiveProgressDisplay(Label& progressLabel, const VYKObjectiveGoal& goal) const;
};

/// Shows an objective with a picture and the time that is left.
class VYKObjectiveHeaderDisplayImageTimeSO : public VYKObjectiveHeaderDisplayImageStatSO
{
public:
    void UpdateObjectiveProgressDisplay(Label& progressLabel, const VYKObjectiveGoal& goal) const override;
};

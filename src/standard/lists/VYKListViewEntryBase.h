#pragma once

#include "engine/scene/Component.h"
#include "standard/lists/VYKListViewEntryModels.h"

class Template;

/// One row of a list in one layout. It keeps nothing of its own: all that it shows, it reads from its entry.
class VYKListViewEntryBase : public Component
{
public:
    const VYKListViewEntryModelPtr& dataModel() const { return _dataModel; }
    /// The entry's `viewType` has to be this row's class.
    void PopulateWithData(VYKListViewEntryModelPtr entry)
    {
        _dataModel = std::move(entry);
        Refresh();
    }
    virtual void Refresh() {}

    virtual void AddBadgeToButton(const Template& /*badgeTemplate*/, int /*count*/) {}
    virtual void RemoveBadgeFromButton() {}

protected:
    template <class Model>
    Model& EntryAs() const
    {
        return dynamic_cast<Model&>(*_dataModel);
    }

private:
    VYKListViewEntryModelPtr _dataModel;
};

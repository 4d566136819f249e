#pragma once

#include "engine/controls/Selectable.h"

/// Lets a button look out of use while it still answers, to say why it won't do anything.
class KVNButtonVisualDisable : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    const Ref<Selectable>& targetButton() const { return _targetButton; }
    bool showDisabled() const { return _showDisabled; }
    void SetShowDisabled(bool show);

private:
    Ref<Selectable> _targetButton;
    bool _showDisabled = false;
    ColorBlock usualColors;
};

#pragma once

#include "engine/scene/Component.h"
#include "engine/text/Phrase.h"

class Label;

/// A named value in the header's row, such as the moves that were made. Either label may be missing.
class VYKHeaderField : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void Init(const Phrase& name, const Phrase& value);
    void SetName(const Phrase& text);
    void SetValue(const Phrase& text);
    bool isVisible() const;
    void SetVisible(bool visible);

    /// The header leaves its labels where the designer put them.
    bool hasManualLayout = false;
    Ref<Label> nameLabel, valueLabel;
};

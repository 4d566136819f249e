#pragma once

#include "content/texts/LocStringExtentions.h"
#include "engine/data/EnumNames.h"
#include "engine/scene/Component.h"

class Label;

enum class StringModification
{
    None,
    ToUpper,
    ToLower
};

constexpr auto NamesOf(StringModification)
{
    return std::to_array<EnumName<StringModification>>({{StringModification::None, "None"},
        {StringModification::ToUpper, "ToUpper"}, {StringModification::ToLower, "ToLower"}});
}

/// Stands beside a label that needs more than `text="@KEY"`: a text that code replaces for a while, letters all in one
/// case, or size tags that stay the designer's whatever a translation says.
class LocalizeText : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    template <class... Arguments>
    void SetOverrideId(LocKey key, const Arguments&... arguments)
    {
        overridingText = Localized(key, arguments...);
        ApplyLocalizationChange();
    }
    /// Back to its own text; without one the label stays as it is.
    void RevertOverride();
    /// An override, or else a text of its own.
    bool HasValidKey() const { return !overridingText.empty() || localizeId != LocKey{}; }
    /// Writes the label.
    void ApplyLocalizationChange();

    // The label follows the language by itself. These are for whoever changes more than that.
    /// Leaves nothing in the old language behind.
    void HandleLocalizationWillChange();
    void HandleLocalizationChanged() { ApplyLocalizationChange(); }

    void DoEnable() override;

private:
    /// Only overrides are shown when it is enabled.
    bool isSetInCode = false;
    StringModification stringMod = StringModification::None;
    LocKey localizeId{};
    /// The one on this object unless another is named.
    Ref<Label> targetText;

    Phrase overridingText;
    std::optional<std::vector<std::string>> origSizeTags;
};

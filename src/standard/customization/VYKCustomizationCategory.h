#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "presentation/layouts/KVNLayout.h"
#include "standard/customization/VYKCustomizationOption.h"

class VYKCustomizeItem;
enum class LocKey : std::int32_t;

/// How the options of a category lie in the picker, on one kind of device.
struct VYKCustomizePickerLayoutParams
{
    static void DeclareFields(FieldList& fields);

    std::string name;
    KVNLayout layout;
    Vector2 gridCellSize{400}, gridCellSpacing{40};
    /// 0 for as many as fit.
    int columnCount = 0;
};

/// Options of one kind, of which one is in force. Whoever makes it says how that is known and changed.
class VYKCustomizationCategory
{
public:
    using Option = std::shared_ptr<VYKCustomizationOption>;
    /// May be null.
    using GetActiveOption = std::function<Option()>;
    using ApplyOption = std::function<void(const Option&)>;
    /// Makes a view for one option, below that object.
    using CreateUiItem = std::function<VYKCustomizeItem&(SceneObject& parent)>;

    /// There is at least one layout.
    VYKCustomizationCategory(LocKey nameKey, std::vector<Option> options,
        std::vector<VYKCustomizePickerLayoutParams> layoutParams, CreateUiItem createUiItem, ApplyOption applyOption,
        GetActiveOption getActiveOption);

    LocKey nameKey() const { return _nameKey; }
    const std::vector<Option>& options() const { return _options; }
    Option activeOption() const { return getActiveOption(); }
    void Apply(const Option& option) const { applyOption(option); }
    VYKCustomizeItem& CreateOptionUiItem(SceneObject& parent) const { return createUiItem(parent); }
    /// The first one that suits; the first one of all when none does.
    const VYKCustomizePickerLayoutParams& GetLayoutParams(const KVNLayout& layout) const;

private:
    LocKey _nameKey;
    std::vector<Option> _options;
    std::vector<VYKCustomizePickerLayoutParams> layoutParams;
    CreateUiItem createUiItem;
    ApplyOption applyOption;
    GetActiveOption getActiveOption;
};

using VYKCustomizationCategoryPtr = std::shared_ptr<VYKCustomizationCategory>;

/*
 * Holds the options of a category with the functions that act on them, and picks the grid measures
 * that fit a device layout.
 */
#include "standard/customization/VYKCustomizationCategory.h"

#include "engine/data/Fields.h"

void VYKCustomizePickerLayoutParams::DeclareFields(FieldList& fields)
{
    using Self = VYKCustomizePickerLayoutParams;
    fields.Add("name", &Self::name);
    fields.Add("layout", &Self::layout);
    fields.Add("gridCellSize", &Self::gridCellSize);
    fields.Add("gridCellSpacing", &Self::gridCellSpacing);
    fields.Add("columnCount", &Self::columnCount);
}

// In the initializers, the name before the brackets is the member and the name within them the
// parameter that hides it.
VYKCustomizationCategory::VYKCustomizationCategory(LocKey nameKey, std::vector<Option> options,
    std::vector<VYKCustomizePickerLayoutParams> layoutParams, CreateUiItem createUiItem, ApplyOption applyOption,
    GetActiveOption getActiveOption)
    : _nameKey(nameKey), _options(std::move(options)), layoutParams(std::move(layoutParams)),
      createUiItem(std::move(createUiItem)), applyOption(std::move(applyOption)),
      getActiveOption(std::move(getActiveOption))
{
}

const VYKCustomizePickerLayoutParams& VYKCustomizationCategory::GetLayoutParams(const KVNLayout& layout) const
{
    // Several entries may match, so their order in the list decides.
    for (const VYKCustomizePickerLayoutParams& params : layoutParams)
        if (KVNLayout::IsMatch(params.layout, layout))
            return params;
    // An empty list makes at() throw std::out_of_range.
    return layoutParams.at(0);
}

/*
 * Gives the two states of a choice their names as text, and loads a bank of their pictures as a
 * shared object that can't be changed through the pointer.
 */
#pragma once

#include "presentation/widgets/KVNHotSwapImageBank.h"

enum class SelectedImages
{
    Selected,
    NotSelected
};

// The parameter has no name because only its type matters: it selects this overload.
constexpr auto NamesOf(SelectedImages)
{
    using enum SelectedImages;
    return std::to_array<EnumName<SelectedImages>>({{Selected, "Selected"}, {NotSelected, "NotSelected"}});
}

/// The two pictures of something that can be chosen.
class VYKSelectedImageBank : public KVNTypedHotSwapImageBank<SelectedImages>
{
public:
    static std::shared_ptr<const VYKSelectedImageBank> Load(const std::string& path)
    {
        return LoadAs<VYKSelectedImageBank>(path);
    }
};

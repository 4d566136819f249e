#pragma once

#include <memory>

/// What kind of deal something needs, in a game's own terms.
class VYKDealDescription
{
public:
    virtual ~VYKDealDescription() = default;

    /// What a deal must be to suit both.
    virtual std::shared_ptr<const VYKDealDescription> MergedWith(const VYKDealDescription& other) const = 0;
};

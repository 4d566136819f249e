#pragma once

#include <array>
#include <string>

#include "engine/data/EnumNames.h"

/// When a link may be followed. Flags.
enum class HandlingContext
{
    BeforeDoFirstUpdate = 1,
    InterruptStartupPrompts = 2,
    AfterStartupPrompts = 4,
    ViewDismissed = 8,
    LinkReceived = 16
};

constexpr HandlingContext operator|(HandlingContext one, HandlingContext other)
{
    return static_cast<HandlingContext>(static_cast<int>(one) | static_cast<int>(other));
}
constexpr bool Includes(HandlingContext contexts, HandlingContext context)
{
    return (static_cast<int>(contexts) & static_cast<int>(context)) != 0;
}

constexpr auto NamesOf(HandlingContext)
{
    using enum HandlingContext;
    return std::to_array<EnumName<HandlingContext>>({{BeforeDoFirstUpdate, "BeforeDoFirstUpdate"},
        {InterruptStartupPrompts, "InterruptStartupPrompts"}, {AfterStartupPrompts, "AfterStartupPrompts"},
        {ViewDismissed, "ViewDismissed"}, {LinkReceived, "LinkReceived"}});
}

/// A component that leads the player to where a link points.
class KVNILinkHandler
{
public:
    virtual ~KVNILinkHandler() = default;

    /// False to be asked again at the next occasion.
    virtual bool AttemptHandleLink(const std::string& link, const std::string& linkParams, HandlingContext context) = 0;
};

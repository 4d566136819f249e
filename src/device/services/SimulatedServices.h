#pragma once

#include <array>

#include "engine/data/EnumNames.h"

// How the simulated libraries behave; `Phone` holds the choice.

enum class SimulatedNotifications
{
    // What the player answers when the system asks for the permission.
    WillGrant,
    WillRefuse,
    // What the player has chosen in the system's settings.
    Granted,
    Refused,
    /// The library is missing.
    Absent
};

constexpr auto NamesOf(SimulatedNotifications)
{
    using enum SimulatedNotifications;
    return std::to_array<EnumName<SimulatedNotifications>>({{WillGrant, "will-grant"}, {WillRefuse, "will-refuse"},
        {Granted, "granted"}, {Refused, "refused"}, {Absent, "absent"}});
}

enum class SimulatedStoreReview
{
    Succeeds,
    /// The request succeeds, but the store's sheet doesn't open.
    Fails,
    /// There is no store app.
    Absent
};

constexpr auto NamesOf(SimulatedStoreReview)
{
    using enum SimulatedStoreReview;
    return std::to_array<EnumName<SimulatedStoreReview>>(
        {{Succeeds, "succeeds"}, {Fails, "fails"}, {Absent, "absent"}});
}

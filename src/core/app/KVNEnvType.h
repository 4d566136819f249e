#pragma once

#include <array>

#include "engine/data/EnumNames.h"

/// The environment that a build is made for.
enum class KVNEnvType
{
    Local,
    Dev,
    Test,
    Stage,
    Prod
};

constexpr auto NamesOf(KVNEnvType)
{
    using enum KVNEnvType;
    return std::to_array<EnumName<KVNEnvType>>(
        {{Local, "Local"}, {Dev, "Dev"}, {Test, "Test"}, {Stage, "Stage"}, {Prod, "Prod"}});
}

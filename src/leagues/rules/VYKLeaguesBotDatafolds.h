#pragma once

#include <memory>

#include "engine/pictures/Sprite.h"
#include "engine/scene/Component.h"

/// Whatever a game needs to know to play for a bot, such as its skill. The leagues never look inside.
class VYKILeaguesBotParameters
{
public:
    virtual ~VYKILeaguesBotParameters() = default;
};

using VYKLeaguesBotParametersPtr = std::shared_ptr<const VYKILeaguesBotParameters>;

/// One bot, for games that describe their bots as a whole.
class VYKILeaguesBotDefinition
{
public:
    virtual ~VYKILeaguesBotDefinition() = default;
    virtual int GetUniqueId() const = 0;
    virtual const SpritePtr& GetAvatar() const = 0;
    virtual VYKLeaguesBotParametersPtr GetBotParameters() const = 0;
};

// A game derives the components from these with which its data describe the bots.

class VYKLeaguesBotParametersDatafold : public Component
{
public:
    virtual VYKLeaguesBotParametersPtr GetBotParameters() const = 0;
};

class VYKLeaguesBotDefinitionDatafold : public Component
{
public:
    virtual std::shared_ptr<const VYKILeaguesBotDefinition> GetBotDefinition() const = 0;
};

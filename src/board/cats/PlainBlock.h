#pragma once

#include "board/skins/NimbrelSkinInterface.h"
#include "puzzle/CatDefinition.h"

/// Makes a skin out of nothing but a cat's cells, for when no other can be loaded: the board stays playable.
NimbrelSkinInterface& MakePlainBlock(const CatDefinition& baseDefinition, SceneObject& parent);

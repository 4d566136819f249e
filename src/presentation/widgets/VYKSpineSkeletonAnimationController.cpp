/*
 * Registers the component, whose behaviour comes entirely from its base class.
 */
#include "presentation/widgets/VYKSpineSkeletonAnimationController.h"

#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKSpineSkeletonAnimationController);

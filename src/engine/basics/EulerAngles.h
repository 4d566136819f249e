#pragma once

#include "engine/basics/Values.h"

/// The inverse of `RotationFromEuler`. Each angle is from 0 to 360 degrees.
Vector3 EulerFromRotation(Quaternion rotation);

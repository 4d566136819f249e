#pragma once

#include "core/values/KVNLogicOperatorBase.h"

using KVNLogicOperatorInt = KVNLogicOperatorBase<int>;
using KVNLogicOperatorFloat = KVNLogicOperatorBase<float>;

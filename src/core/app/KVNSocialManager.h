#pragma once

#include <functional>

#include "core/app/KVNSingletonBehaviour.h"

/// Stands ready for a service with which players sign in. There is none, so nobody ever gets an answer.
class KVNSocialManager : public KVNSingletonManagerBehaviour<KVNSocialManager>
{
public:
    bool socialEnabled() const { return false; }
    void AuthenticateUser(const std::function<void(bool)>& /*onAuthenticated*/, bool /*silent*/) {}

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}
};

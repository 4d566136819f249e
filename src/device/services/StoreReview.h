#pragma once

#include <atomic>
#include <memory>
#include <string>

/// The store's in-app review service, simulated as `Phone::storeReview` says. It shows nothing, which the real one may
/// also decide.
namespace StoreReview
{
/// Ends on another thread.
struct Operation
{
    std::atomic<bool> isDone = false;
    /// Once it is done: the error's name, or empty.
    std::string error;
};
using OperationPtr = std::shared_ptr<const Operation>;

OperationPtr RequestReviewFlow();
/// Takes a request that has succeeded. The store doesn't tell what the player did.
OperationPtr LaunchReviewFlow(const Operation& reviewInfo);
}  // namespace StoreReview

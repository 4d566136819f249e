/*
 * Simulates the two steps of a store review. Both go through `Begin`, which records the call and
 * returns an operation that a library thread ends later; its outcome is already settled at the
 * call.
 */
#include "device/services/StoreReview.h"

#include "device/Phone.h"
#include "device/services/LibraryThread.h"
#include "device/services/RecordSink.h"

namespace
{
StoreReview::OperationPtr Begin(std::string_view call, std::string error)
{
    RecordCall("StoreReview", call);
    auto operation = std::make_shared<StoreReview::Operation>();
    AnswerOnLibraryThread(
        [operation, error = std::move(error)]
        {
            // The error goes first: whoever sees `isDone` may read it at once.
            operation->error = error;
            operation->isDone = true;
        });
    return operation;
}
}  // namespace

StoreReview::OperationPtr StoreReview::RequestReviewFlow()
{
    const bool hasStore = Phone::instance().storeReview != SimulatedStoreReview::Absent;
    return Begin("RequestReviewFlow", hasStore ? "" : "StoreNotFound");
}

StoreReview::OperationPtr StoreReview::LaunchReviewFlow(const Operation& reviewInfo)
{
    // `isDone` is checked first, so the error isn't read while the other thread may be writing it.
    const bool opens = reviewInfo.isDone && reviewInfo.error.empty() &&
                       Phone::instance().storeReview == SimulatedStoreReview::Succeeds;
    return Begin("LaunchReviewFlow", opens ? "" : "ErrorLaunchingFlow");
}

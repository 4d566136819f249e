/*
 * Times one trigger of an event with a hundred subscribers, each of which adds the number to its
 * own sum.
 */
#include <benchmark/benchmark.h>

#include "core/flow/KVNEvent.h"

namespace
{
struct Listener : Referable
{
    void Hear(int number) { sum += number; }
    long sum = 0;
};

void EventWithHundredListeners(benchmark::State& state)
{
    // Each listener has its own place on the heap, so the pointer given to Subscribe still holds
    // when the vector grows.
    std::vector<std::unique_ptr<Listener>> listeners;
    KVNEvent<int> event;
    for (int index = 0; index < 100; ++index)
        event.Subscribe(listeners.emplace_back(std::make_unique<Listener>()).get(), &Listener::Hear);
    for (auto _ : state)
        event.Trigger(1);
}
BENCHMARK(EventWithHundredListeners);
}  // namespace

// What a change costs among 1,000 labels in 100 lines.

#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/LayoutGroup.h"

namespace
{
struct Page
{
    // The engine must come before the page, whose object lives in the engine's world.
    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& page = Add(engine.world().root());
    std::vector<LayoutElement*> elements;

    Page()
    {
        page.AddComponent<VerticalLayoutGroup>();
        for (int row = 0; row < 100; ++row)
        {
            SceneObject& line = Add(page);
            line.AddComponent<HorizontalLayoutGroup>();
            for (int column = 0; column < 10; ++column)
                elements.push_back(&Add(line).AddComponent<LayoutElement>());
        }
        // The first layout happens here, so the loops pay only for what they change.
        Layout::Update();
    }
    static SceneObject& Add(SceneObject& parent) { return parent.AddChild("").AddComponent<UIRect>().object(); }
};

void LayOutOneChange(benchmark::State& state)
{
    Page page;
    float width = 0;
    for (auto _ : state)
    {
        // The width alternates between 60 and 0. If it were set to the same value again, there
        // would be no change to lay out.
        page.elements[500]->SetPreferredWidth(width = 60 - width);
        Layout::Update();
    }
}
BENCHMARK(LayOutOneChange)->Unit(benchmark::kMicrosecond);

void LayOutEverything(benchmark::State& state)
{
    Page page;
    float width = 0;
    for (auto _ : state)
    {
        width = 60 - width;
        for (LayoutElement* element : page.elements)
            element->SetPreferredWidth(width);
        // A single update follows all 1,000 changes.
        Layout::Update();
    }
}
BENCHMARK(LayOutEverything)->Unit(benchmark::kMicrosecond);
}  // namespace

/*
 * Times the interface's work per frame: changing elements, a widget that comes and goes, a moved
 * list, hit tests and text layout. Screen builds a canvas with a chosen number of elements, and
 * each benchmark passes Measure the step to repeat. Measure runs that step untimed first, then
 * times it and reports how much memory an iteration adds. Each Screen destroys its tree at the
 * end, so the next benchmark starts with its own.
 */
#include "platform/base/Memory.h"
#include "platform/base/Text.h"
#include "platform/frame/Frame.h"
#include "platform/ui/DrawList.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Kinds.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Pointer.h"

#include <benchmark/benchmark.h>
#include <vector>

using namespace Vantor::Platform;

namespace {

// A canvas with rows of a bar and a text that change in every frame, and with images that never do.
class Screen {
public:
    // Half of the changing elements are bars and half are texts: 100 gives 50 rows with one of
    // each.
    Screen(int changing, int clean) {
        // The comma expression runs once in the process, at the first Screen, and must come before
        // widgets are made.
        [[maybe_unused]] static bool isSetUp = (AddWidgetKinds(), true);
        _top = &Object::Create("screen");
        _top->Add<Canvas>();
        _top->Add<PointerRaycaster>();
        for (int i = 0; i < changing / 2; ++i) {
            Object& row = Add("row", i);
            _bars.push_back(&row.Add<Image>());
            _texts.push_back(&Object::Create("text", &row).Add<Label>());
        }
        for (int i = 0; i < clean; ++i) Add("clean", i).Add<Image>();
        Draw();
    }

    ~Screen() { _top->DestroyNow(); }

    void Change() {
        ++_frame;
        // The share runs from 1/101 to 100/101 and differs from that of the frame before, so each
        // call is a real change.
        for (Image* bar : _bars) bar->SetFilled(float(_frame % 100 + 1) / 101);
        for (size_t i = 0; i < _texts.size(); ++i) {
            char text[] = "00:00 left";
            // The two digits count from 00 to 59: frame 57 gives "00:57 left", frame 60 "00:00
            // left" again.
            text[3] = char('0' + _frame / 10 % 6);
            text[4] = char('0' + _frame % 10);
            _texts[i]->SetText(text);
        }
    }

    // Layouts are rebuilt before the draw lists, which are to show the new places. DoNotOptimize
    // keeps the compiler from treating the result as unused.
    void Draw() {
        DealOutTouches();
        RebuildMarkedLayouts();
        benchmark::DoNotOptimize(UpdateDrawLists().data());
    }

    Object& Top() { return *_top; }

private:
    Object& Add(const char* name, int number) {
        Object& object = Object::Create(name, _top);
        // A grid of 40 columns: number 85 is column 5 of row 2, at (-600, -340).
        object.Get<Rectangle>().SetAnchoredPosition({float(number % 40) * 40 - 800, float(number / 40) * 30 - 400});
        return object;
    }

    Object* _top;
    std::vector<Image*> _bars;
    std::vector<Label*> _texts;
    int _frame = 0;
};

template <class F> void Measure(benchmark::State& state, F frame) {
    for (int i = 0; i < 100; ++i) frame(); // every digit has been painted
    // Read after the warm-up, so that buffers which grow in the first frames don't count as
    // growth. The counter divides the difference by the iterations.
    ptrdiff_t before = MemoryTaken();
    for (auto _ : state) frame();
    state.counters["growth"] = benchmark::Counter(double(MemoryTaken() - before), benchmark::Counter::kAvgIterations);
}

void Frame(benchmark::State& state) { // elements that change, elements that don't
    Screen screen(int(state.range(0)), int(state.range(1)));
    Measure(state, [&] {
        screen.Change();
        screen.Draw();
    });
}

void FrameWithANewWidget(benchmark::State& state) { // all triangles are put together anew
    Screen screen(100, int(state.range(0)));
    // The clean images are added last, so this is one of them. Its state flips in each frame,
    // which times hiding and showing in turn.
    Object& widget = *screen.Top().Children().back();
    Measure(state, [&] {
        widget.SetActive(!widget.IsActiveSelf());
        screen.Draw();
    });
}

void MovedList(benchmark::State& state) { // a scrolled list of so many
    Screen screen(0, int(state.range(0)));
    auto& list = Object::Create("list", &screen.Top()).Get<Rectangle>();
    for (Object* child : screen.Top().Children()) {
        if (child != &list.GetObject()) child->SetParent(&list.GetObject(), Keep::Local);
    }
    float y = 0;
    Measure(state, [&] {
        // y goes 1, 0, 1 and so on: the list moves in each frame without drifting away.
        list.SetAnchoredPosition({0, y = 1 - y});
        screen.Draw();
    });
}

void Hits(benchmark::State& state) {
    Screen screen(100, int(state.range(0)));
    std::vector<Object*> hits;
    Measure(state, [&] {
        // Clearing keeps the vector's capacity, so after the warm-up the test needs no new buffer
        // for the same hits.
        hits.clear();
        HitsAt({960, 540}, hits);
    });
}

void TextLayout(benchmark::State& state) { // a column of wrapped texts, measured and placed
    Screen screen(0, 0);
    auto& column = Object::Create("column", &screen.Top()).Get<Rectangle>();
    column.GetObject().Add<LayoutGroup>();
    column.SetSize({300, 800});
    for (int i = 0; i < state.range(0); ++i)
        Object::Create("text", &column.GetObject()).Add<Label>().SetText("The razors sit in the brickyard and wait");
    Measure(state, [&] { RebuildLayout(column); });
}

// The pairs are changing and clean elements. The first two show the cost of each sort alone, the
// others how the clean ones weigh on a frame with 100 changing ones.
BENCHMARK(Frame)->Args({0, 1000})->Args({100, 0})->Args({100, 1000})->Args({100, 10000});
BENCHMARK(FrameWithANewWidget)->Arg(100)->Arg(1000);
BENCHMARK(MovedList)->Arg(100)->Arg(1000);
BENCHMARK(Hits)->Arg(1000);
BENCHMARK(TextLayout)->Arg(20);

} // namespace

/*
 * Lays tiles along a line that wraps around and turns it until a chosen tile is centered. Fill
 * gives each tile a fixed position on the reel, and one running offset decides where it is drawn.
 * A spin tweens that offset, then spreads the neighbors around the winner; the next spin closes
 * the gap first. Dispose clears the reel so that it can be filled anew.
 */
#include "economy/loot_chests/UIRollingSlot.h"

#include "core/utility/ArrayExtensions.h"
#include "core/utility/EnumerableExtensions.h"
#include "platform/tweens/Movement.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void UIRollingItem::SetColors(Color background, Color glow, Color stroke) {
    _backgroundGraphic->SetColor(background);
    _backgroundGlowGraphic->SetColor(glow);
    _strokeGraphic->SetColor(stroke);
}

void UIRollingSlot::Initialize() {
    _prefabItem->Deselect(true);
    _prefabItem->SetActive(false);
    _rolledCount = 0;
}

UIRollingItem& UIRollingSlot::GetInstance() { return Clone(*_prefabItem, &_view->GetObject()); }

void UIRollingSlot::Fill(std::span<const Ref<UIRollingItem>> rollingItems) {
    bool isCopy = false;
    // The originals go in first, so an index into the given tiles is also valid in _entries. With
    // a window of 1000 and three tiles of 200 plus 20 space, one pass gives 660 and a second gives
    // 1320, which ends the loop. The check for a positive length stops it when there are no tiles.
    do {
        for (const Ref<UIRollingItem>& original : rollingItems) {
            UIRollingItem& tile = isCopy ? Clone(*original, original->GetObject().Parent()) : *original;
            tile.SetActive(true);
            _entries.push_back({tile, _length});
            _length += tile.Rect().Size().x + _space;
        }
        isCopy = true;
    } while (_length > 0 && _length < _view->Size().x);
}

void UIRollingSlot::Dispose() {
    // The tween goes first, as its updates move the tiles destroyed next.
    _rollTween.Kill();
    for (const Entry& entry : std::exchange(_entries, {})) entry.Item->GetObject().Destroy();
    _position = _length = 0;
}

// The entry whose position equals the offset is in the center.
Vector2 UIRollingSlot::PlaceOf(const Entry& entry, float offset) const {
    // With a length of 1000 and offset 0, position 900 gives 400 and lands at -100, just left of
    // the center; position 0 gives -500, wraps to 500 and lands at 0. The clamp catches rounding
    // at the seam.
    float along = entry.Position - offset - _length / 2;
    return {std::clamp(along - _length * std::floor(along / _length), 0.f, _length) - _length / 2, 0};
}

void UIRollingSlot::UpdatePosition(float position) {
    _position = position;
    for (const Entry& entry : _entries) entry.Item->Rect().SetAnchoredPosition(PlaceOf(entry, position));
}

Tween UIRollingSlot::PlayTransition() {
    constexpr float slide = 0.3f, between = 0.05f; // seconds
    // Sorts a copy, because Roll needs _entries in its original order.
    auto nearestFirst = _entries;
    SortStably(nearestFirst, {}, [&](const Entry& entry) { return Distance(PlaceOf(entry, 0), entry.Item->Rect().AnchoredPosition()); });
    Sequence sequence(*this);
    for (int i = 0; const Entry& entry : nearestFirst)
        sequence.Insert(between * i++, SlideTo(entry.Item->Rect(), PlaceOf(entry, 0), slide));
    return sequence.On(TimeKind::Real);
}

Routine UIRollingSlot::Roll(int index) {
    constexpr float room = 20, fullTurns = 3;
    _rollTween.Kill();
    if (_currentItem) {
        _currentItem->Deselect(false);
        // The gap is closed before turning, or the neighbors would jump at the first update, which
        // places tiles without it.
        co_await DoMoreSpace(-room);
    }
    Entry chosen = _entries.at(index);
    _currentItem = chosen.Item;
    // Rounds up to a whole turn, adds three, then goes on to the tile. With a length of 1000, a
    // tile at 400 is reached from 0 at 3400; from there a tile at 100 is reached at 7100. The reel
    // therefore moves forward by at least three turns and less than five.
    float target = _length * (std::ceil(_position / _length) + fullTurns) + chosen.Position;
    _rollTween = To<float>(
        *this, [this] { return _position; }, [this](float now) { UpdatePosition(now); }, target, _duration)
                     .With(_rollCurves.at(_rolledCount++ % std::max<size_t>(_rollCurves.size(), 1)));
    co_await _rollTween;
    if (!_currentItem) co_return; // disposed meanwhile
    _currentItem->Select(false);
    Services::Get<SoundService>().PlayPositiveFeedback();
    co_await DoMoreSpace(room);
}

Tween UIRollingSlot::DoMoreSpace(float offset) {
    constexpr float seconds = 0.2f;
    float center = _currentItem->Rect().AnchoredPosition().x;
    Sequence sequence(*this);
    for (const Entry& entry : _entries) {
        if (entry.Item == _currentItem) continue;
        // The side comes from the place on the reel, not from the shifted position, so opening and
        // closing move a tile in opposite directions by the same amount: 220 to 240, and back to
        // 220.
        float step = PlaceOf(entry, _position).x >= center ? offset : -offset;
        sequence.Insert(0, SlideTo(entry.Item->Rect(), entry.Item->Rect().AnchoredPosition() + Vector2(step, 0), seconds, AxisX));
    }
    return sequence;
}

// The arrows pulse and tick as the tiles pass.
void UIRollingSlot::OnFrame() {
    if (_entries.empty()) return;
    auto offCenter = [](const Entry& entry) { return std::abs(entry.Item->Rect().AnchoredPosition().x); };
    const Entry& nearest = MinBy(_entries, offCenter);
    float scale = _punchArrows.At(std::min(offCenter(nearest) / nearest.Item->Rect().Size().x, 1.f));
    for (const Ref<Object>& arrow : _arrows) arrow->SetLocalScale(Vector3(scale));
    // The exchange stands first so that the nearest tile is tracked even while the reel rests; the
    // sound needs a running spin.
    if (std::exchange(_nearestItem, nearest.Item) != nearest.Item && _rollTween.IsActive()) Services::Get<SoundService>().PlayButtonPress();
}

} // namespace Vantor

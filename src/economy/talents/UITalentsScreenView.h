#pragma once

#include "economy/talents/TalentsConfig.h"
#include "economy/talents/UITalentElement.h"
#include "platform/ui/Canvas.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/ShowHideController.h"

namespace Vantor {

// The talent screen: a scrolling column of cells, with a fill that reaches up to the last bought one. It moves in real time.
class UITalentsScreenView final : public UIElement, public IShowElement, public IHideElement {
public:
    Event<int> ClickedUpgrade; // the index of the cell
    Event<> ClickedClose;

    void Initialize();
    UITalentElement& CreateElement(TalentType type);

    const std::vector<Ref<UITalentElement>>& Elements() const { return _elements; }

    UITalentElement* FindBuyableElement() const; // null once all are bought

    Button& CloseButton() const { return *_closeButton; }

    // An index past the last cell counts as the last; one below 0 is the start of the track.
    float GetTargetFill(int index) const; // canvas units along the track
    void SetFill(int index, bool useScroll);
    Tween DoFill(int index, float duration);
    void ScrollImmediately(int index);
    Tween DoScroll(int index, float duration);
    float GetScrollDistance(int index) const; // 0 to 1, of the whole scroll range

    Tween Bounce(int index) { return _elements.at(size_t(index))->Bounce(); }

    bool IsShowProcess() const override { return _showHide.IsShowProcess(); }

    bool IsShowed() const override { return _showHide.IsShowed(); }

    bool IsHideProcess() const override { return _showHide.IsHideProcess(); }

    bool IsHided() const override { return _showHide.IsHided(); }

    void Show(bool immediately) override { _showHide.Show(immediately); }

    void Hide(bool immediately) override { _showHide.Hide(immediately); }

    struct ElementPair {
        const UITalentElement* Element = nullptr;
        float Size = 0; // canvas units along the track
    };

    static void Describe(Describer<UITalentsScreenView>& type) {
        using View = UITalentsScreenView;
        type.Fields<&View::_showHide, &View::_startFill, &View::_targetSliderHandler, &View::_rectLayoutBuilder, &View::_elementPairPrefabs,
            &View::_closeButton, &View::_layers, &View::_fillFxGroup, &View::_scrollRect, &View::_targetAnchor, &View::_scrollEase>();
    }

private:
    friend void Check(const UITalentsScreenView& view, Problems& problems);

    float GetScrollTarget(int index) const;

    ShowHideController _showHide;
    float _startFill = 0; // canvas units, while nothing is bought
    TargetSliderHandler _targetSliderHandler;
    RectLayoutBuilder _rectLayoutBuilder;
    OrderedMap<TalentType, ElementPair> _elementPairPrefabs;
    Ref<Button> _closeButton;
    std::vector<Ref<Object>> _layers;
    Ref<AlphaGroup> _fillFxGroup; // glows while the fill grows
    Ref<ScrollView> _scrollRect;
    Ref<Object> _targetAnchor; // in the viewport: where the end of the fill is held
    Ease _scrollEase = Ease::Linear;

    std::vector<Ref<UITalentElement>> _elements;
    Tween _fillTween, _scrollTween;
};

} // namespace Vantor

/*
 * Defines how numbers, truth values, texts, vectors, rotations, colors, curves and gradients are
 * read from nodes, and for some of them how they are written as JSON. Each form derives from
 * FormFor, works on an untyped pointer to a value of its type, and reports an unfit node to the
 * reading. The forms made of several numbers build on ReadNumber, which leaves its target alone on
 * failure. DescribeCommonTypes attaches the forms to their types, so it has to run before such
 * values are read.
 */
#include "platform/base/Tables.h"
#include "platform/data/Form.h"
#include "platform/data/JsonText.h"
#include "platform/math/HexColor.h"
#include "platform/math/Math.h"

#include <array>
#include <charconv>
#include <cmath>
#include <limits>

namespace Vantor::Platform {

namespace {

// A form of T whose values can be copied as they are.
template <class T> class FormFor : public Form {
public:
    void Copy(void* to, const void* from, const Type::InCopy&) const final { To(to) = To(from); }

protected:
    static T& To(void* value) { return *static_cast<T*>(value); }

    static const T& To(const void* value) { return *static_cast<const T*>(value); }
};

// Numbers -------------------------------------------------------------------------------------------------------------------------------

enum class Parsed { Fine, IsNone, DoesNotFit };

template <class N> Parsed ParseNumber(std::string_view text, N& number) {
    // Skips one minus sign to look at the first digit. This also refuses "-", "+5" and ".5".
    size_t first = text.starts_with('-');
    if (first >= text.size() || text[first] < '0' || text[first] > '9') return Parsed::IsNone; // "nan" and "inf" are names
    N read{};
    auto [end, error] = std::from_chars(text.begin(), text.end(), read);
    // The whole text has to be used, so "12px" is no number and "3.5" is no whole number.
    if (end != text.end()) return Parsed::IsNone;
    if constexpr (std::floating_point<N>) {
        if (error == std::errc::result_out_of_range) { // a number that is too small reads as 0
            // from_chars gives the same error for too large and too small, so the text is read
            // again with a wider type. For a float, 1e-50 is below 1 and is accepted as 0, while
            // 1e50 is refused. If the wider type cannot hold the number either, `exact` stays 0
            // and the number is refused.
            long double exact = 0;
            std::from_chars(text.begin(), text.end(), exact);
            if (std::abs(exact) >= 1 || exact == 0) return Parsed::DoesNotFit;
            error = {};
        }
    }
    if (error != std::errc()) return Parsed::DoesNotFit;
    // Written only on success, so that a mistake keeps the earlier value.
    number = read;
    return Parsed::Fine;
}

template <class N> bool ReadNumber(N& number, const Node& node, Reading& reading) {
    constexpr std::string_view Wanted = std::floating_point<N> ? "a number" : "a whole number";
    // A Text node is refused even if it holds digits.
    Parsed parsed = node.Is == Node::Form::Word && node.Kind.empty() ? ParseNumber(node.Text, number) : Parsed::IsNone;
    if (parsed == Parsed::IsNone) ReportWrong(node, Wanted, reading);
    if (parsed == Parsed::DoesNotFit) {
        std::string limits;
        if constexpr (!std::floating_point<N>) {
            // An int8_t that is given 300 is reported with "a whole number from -128 to 127".
            limits = " from " + std::to_string(std::numeric_limits<N>::min()) + " to " + std::to_string(std::numeric_limits<N>::max());
        }
        ReportWrong(node, std::string(Wanted) + limits, reading);
    }
    return parsed == Parsed::Fine;
}

template <class N> class NumberForm final : public FormFor<N> {
public:
    void Read(void* value, const Node& node, Reading& reading) const override {
        if constexpr (std::same_as<N, uint32_t>) {
            // In strict reading, a uint32_t may be given by layer names. A word that starts with a
            // digit or a minus is still a number, since these characters sort no higher than '9';
            // a list, or a name such as Default, goes to FindLayers.
            bool isNumber = node.Is == Node::Form::Word && !node.Text.empty() && node.Text[0] <= '9';
            if (reading.IsStrict() && !isNumber) { // a mask of layers
                this->To(value) = reading.FindLayers(node);
                return;
            }
        }
        if constexpr (std::floating_point<N>) {
            // ParseNumber refuses NaN and the infinities as words, so they are taken only from
            // texts. Any other text goes on to ReadNumber and is reported there.
            if (node.Is == Node::Form::Text && ReadUnusual(this->To(value), node.Text)) return;
        }
        ReadNumber(this->To(value), node, reading);
    }

    void Write(const void* value, JsonText& text) const override {
        // Whole numbers widen to 64 bits with their own signedness, so that neither -1 nor the
        // largest uint64_t changes.
        if constexpr (std::floating_point<N>)
            text.Number(this->To(value));
        else
            text.Number(static_cast<std::conditional_t<std::is_signed_v<N>, int64_t, uint64_t>>(this->To(value)));
    }

    std::string ToKey(const void* value) const override {
        if constexpr (std::floating_point<N>)
            return Form::ToKey(value);
        else
            return std::to_string(this->To(value));
    }

    // A double holds whole numbers exactly up to 2^53; larger ones may be rounded.
    std::optional<Fact> ToFact(const void* value) const override { return static_cast<double>(this->To(value)); }

private:
    static bool ReadUnusual(N& number, std::string_view text) {
        if (text == "NaN")
            number = std::numeric_limits<N>::quiet_NaN();
        else if (text == "Infinity")
            number = std::numeric_limits<N>::infinity();
        else if (text == "-Infinity")
            number = -std::numeric_limits<N>::infinity();
        else
            return false;
        return true;
    }
};

class BoolForm final : public FormFor<bool> {
public:
    void Read(void* value, const Node& node, Reading& reading) const override {
        // On a mistake the value stays as it was, so `active: maybe` keeps the default of true
        // that ObjectBuilder passes in.
        if (node.IsWord("true") || node.IsWord("false"))
            To(value) = node.Text == "true";
        else
            ReportWrong(node, "true or false", reading);
    }

    void Write(const void* value, JsonText& text) const override { text.Plain(To(value) ? "true" : "false"); }

    std::optional<Fact> ToFact(const void* value) const override { return To(value); }
};

// Texts ---------------------------------------------------------------------------------------------------------------------------------

template <class T> class TextForm final : public FormFor<T> {
public:
    bool IsText() const override { return true; }

    void Read(void* value, const Node& node, Reading& reading) const override {
        // In strict reading a bare word is a text too, so `null` then gives the text "null"; only
        // otherwise does it give T().
        if (node.Is == Node::Form::Text || (node.Is == Node::Form::Word && reading.IsStrict())) {
            if constexpr (std::same_as<T, SavedText>) this->To(value) = ""; // present, even if it stays empty
            this->To(value).assign(node.Text);
        } else if (node.IsWord("null")) {
            this->To(value) = T();
        } else {
            ReportWrong(node, "a text", reading);
        }
    }

    void Write(const void* value, JsonText& text) const override {
        if constexpr (std::same_as<T, SavedText>) {
            // An absent text is written as null and an empty one as a text, so that the two can be
            // told apart.
            if (this->To(value).IsAbsent()) return text.Plain("null");
        }
        text.Text(this->To(value));
    }

    std::string ToKey(const void* value) const override { return std::string(this->To(value)); }

    std::optional<Fact> ToFact(const void* value) const override { return std::string(this->To(value)); }
};

// Vectors, rotations, colors ------------------------------------------------------------------------------------------------------------

template <class V, size_t N> bool ReadAxes(V& vector, const std::array<float V::*, N>& axes, const Node& node, Reading& reading) {
    // A single number fills all axes: `scale: 2` gives 2, 2, 2.
    if (node.Is != Node::Form::List) {
        float all = 0;
        if (!ReadNumber(all, node, reading)) return false;
        vector = V(all);
        return true;
    }
    if (node.Items.size() != N) {
        ReportWrong(node, std::to_string(N) + " numbers", reading);
        return false;
    }
    for (size_t i = 0; i < N; ++i)
        if (!ReadNumber(vector.*axes[i], node.Items[i], reading)) return false;
    return true;
}

// The order counts: ReadAxes assigns by position, and Enter takes x, y, z as 0, 1, 2.
constexpr std::array<float Vector2::*, 2> Axes2 = {&Vector2::x, &Vector2::y};
constexpr std::array<float Vector3::*, 3> Axes3 = {&Vector3::x, &Vector3::y, &Vector3::z};

template <class V, const auto& Axes> class VectorForm final : public FormFor<V> {
public:
    void Read(void* value, const Node& node, Reading& reading) const override { ReadAxes(this->To(value), Axes, node, reading); }

    void Enter(const void* value, std::string_view word, const Form::Visit& visit) const override {
        // "y" gives 1. A letter before x wraps round to a huge number, and a word of another
        // length gets Axes.size(), so the check below refuses both, as it does "z" on a Vector2.
        size_t axis = word.size() == 1 ? static_cast<size_t>(word[0] - 'x') : Axes.size();
        if (axis < Axes.size()) visit(TypeOf<float>(), &(this->To(value).*Axes[axis]));
    }
};

class RotationForm final : public FormFor<Quaternion> {
public:
    void Read(void* value, const Node& node, Reading& reading) const override {
        // One number is the angle about y, as in `turn: 90`. The angles are read aside, so that a
        // mistake keeps the earlier rotation.
        Vector3 angles;
        if (node.Is == Node::Form::List ? ReadAxes(angles, Axes3, node, reading) : ReadNumber(angles.y, node, reading))
            To(value) = FromEuler(angles);
    }
};

class ColorForm final : public FormFor<Color> {
public:
    void Read(void* value, const Node& node, Reading& reading) const override {
        if (std::optional<Color> color = ReadHexColor(node.Text))
            To(value) = *color;
        else
            ReportWrong(node, "a color like #E5383B", reading);
    }
};

// [[time, value], ...], straight in between, or [[time, value, slope before, slope after], ...].
class CurveForm final : public FormFor<Curve> {
public:
    void Read(void* value, const Node& node, Reading& reading) const override {
        if (node.Is != Node::Form::List) return ReportWrong(node, "a list of [time, value]", reading);
        // Built aside and moved in at the end, so that a mistake keeps the earlier curve whole.
        std::vector<CurveKey> keys(node.Items.size());
        for (size_t i = 0; i < keys.size(); ++i) {
            const Node& item = node.Items[i];
            bool isKey = item.Is == Node::Form::List && (item.Items.size() == 2 || item.Items.size() == 4);
            if (!isKey) return ReportWrong(item, "[time, value]", reading);
            constexpr std::array<float CurveKey::*, 4> Parts = {&CurveKey::Time, &CurveKey::Value, &CurveKey::InSlope, &CurveKey::OutSlope};
            for (size_t part = 0; part < item.Items.size(); ++part)
                if (!ReadNumber(keys[i].*Parts[part], item.Items[part], reading)) return;
            // Equal times are refused as well, which keeps the slope below from dividing by 0.
            if (i > 0 && !(keys[i].Time > keys[i - 1].Time)) return reading.Mistake(item, "the times of a curve go up");
        }
        for (size_t i = 1; i < keys.size(); ++i) {
            // Each stretch gives its slope to the two sides that face it, but only at keys written
            // without slopes: [[0, 0], [2, 6]] gives 3 to the first key's OutSlope and the second
            // key's InSlope. The outer slopes of such end keys keep their defaults.
            float slope = (keys[i].Value - keys[i - 1].Value) / (keys[i].Time - keys[i - 1].Time);
            if (node.Items[i - 1].Items.size() == 2) keys[i - 1].OutSlope = slope;
            if (node.Items[i].Items.size() == 2) keys[i].InSlope = slope;
        }
        To(value).Keys = std::move(keys);
    }
};

class GradientForm final : public FormFor<Gradient> { // [[0, #FFFFFF], [1, #000000]]
public:
    void Read(void* value, const Node& node, Reading& reading) const override {
        if (node.Is != Node::Form::List) return ReportWrong(node, "a list of [fraction, color]", reading);
        std::vector<std::pair<float, Color>> keys(node.Items.size());
        for (size_t i = 0; i < keys.size(); ++i) {
            const Node& item = node.Items[i];
            if (item.Is != Node::Form::List || item.Items.size() != 2) return ReportWrong(item, "[fraction, color]", reading);
            if (!ReadNumber(keys[i].first, item.Items[0], reading)) return;
            ColorForm().Read(&keys[i].second, item.Items[1], reading);
            // Unlike the times of a curve, equal fractions are allowed, so two colors can share
            // one place.
            if (i > 0 && keys[i].first < keys[i - 1].first) return reading.Mistake(item, "the fractions of a gradient go up");
        }
        To(value).Keys = std::move(keys);
    }
};

} // namespace

template <class T, class F> static void Give() { TypeOf<T>().SetForm(std::make_unique<F>()); }

template <class... N> static void GiveNumbers() { (Give<N, NumberForm<N>>(), ...); }

void DescribeCommonTypes() {
    Give<bool, BoolForm>();
    // int64_t is long on some platforms and long long on others, so both are listed; where they
    // are the same type, its form is set twice.
    GiveNumbers<char, int8_t, uint8_t, int16_t, uint16_t, int32_t, uint32_t, int64_t, uint64_t, long long, unsigned long long, float,
        double>();
    Give<std::string, TextForm<std::string>>();
    Give<SavedText, TextForm<SavedText>>();
    Give<Vector2, VectorForm<Vector2, Axes2>>();
    Give<Vector3, VectorForm<Vector3, Axes3>>();
    Give<Quaternion, RotationForm>();
    Give<Color, ColorForm>();
    Give<Curve, CurveForm>();
    Give<Gradient, GradientForm>();
}

} // namespace Vantor::Platform

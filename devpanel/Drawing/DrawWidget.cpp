// Draws each kind of control.
#include "devpanel/Drawing/DrawWidget.h"

#include <imgui/imgui.h>
#include <imgui/imgui_stdlib.h>

#include "devpanel/AutoTests/TestWidgets.h"
#include "devpanel/DevMenu.h"
#include "devpanel/DevMenuSettings.h"
#include "devpanel/Drawing/DrawConsole.h"
#include "devpanel/Drawing/DrawMeters.h"
#include "devpanel/Drawing/MarkedText.h"
#include "devpanel/Drawing/PanelContext.h"
#include "devpanel/Logs/LogsWidget.h"
#include "devpanel/Widgets/ButtonWidget.h"
#include "devpanel/Widgets/ChartWidget.h"
#include "devpanel/Widgets/DropdownWidget.h"
#include "devpanel/Widgets/FramesChartWidget.h"
#include "devpanel/Widgets/InputWidget.h"
#include "devpanel/Widgets/ProfilerMemoryBlock.h"
#include "devpanel/Widgets/SliderWidget.h"
#include "devpanel/Widgets/SwitchWidget.h"
#include "engine/ui/Painter.h"

namespace Probeway::DevPanel {

namespace {

// With 1000 pixels of room the label gets 420, and the control begins after them and a gap.
constexpr float LABEL_SHARE = 0.42f;  // of the page's width

PanelContext& Panel() { return PanelContext::Get(); }
float Units(float units) { return units * Panel().unit; }
ImVec4 Im(const Color& color) { return {color.r, color.g, color.b, color.a}; }

void RememberPlace(Widget& widget) {
    // These are the bounds of the last submitted item, so the call must come right after the
    // control and before its neighbours.
    const ImVec2 low = ImGui::GetItemRectMin(), high = ImGui::GetItemRectMax();
    widget.place = {{low.x, low.y}, {high.x, high.y}};
}

/// Text with an outline, so that it can be read on every colour.
void OutlinedText(const std::string& text, const Color& color, float wrapWidth = 0) {
    const ImVec2 at = ImGui::GetCursorScreenPos();
    const float baseline = ImGui::GetStyle().FramePadding.y;
    const ImU32 outline = ImGui::GetColorU32(Im(Faded(DevMenuSettings::Instance()->outlineColor, 0.5f)));
    const float wide = std::max(std::round(Units(1)), 1.0f);
    // The outline is a copy of the text, shifted right and down by at least one pixel and painted
    // first, so that the text covers it. `baseline` repeats the shift that
    // `AlignTextToFramePadding` gives the real text; without it the two would part.
    ImGui::GetWindowDrawList()->AddText(ImGui::GetFont(), ImGui::GetFontSize(), {at.x + wide, at.y + baseline + wide},
                                        outline, text.data(), text.data() + text.size(), wrapWidth);
    ImGui::AlignTextToFramePadding();
    ImGui::PushStyleColor(ImGuiCol_Text, Im(color));
    // ImGui wants a position in the window here, while `AddText` took a width, so the cursor is
    // added to break both copies at the same words. A width of 0 means no wrapping.
    if (wrapWidth > 0) ImGui::PushTextWrapPos(ImGui::GetCursorPosX() + wrapWidth);
    ImGui::TextUnformatted(text.data(), text.data() + text.size());
    if (wrapWidth > 0) ImGui::PopTextWrapPos();
    ImGui::PopStyleColor();
}

/// Draws the label and moves the cursor to where the control begins.
void LabelOf(const Widget& widget) {
    // Without a label the cursor stays, and the control gets the whole width.
    if (widget.label.empty()) return;
    const float begin = ImGui::GetCursorPosX(), share = ImGui::GetContentRegionAvail().x * LABEL_SHARE;
    OutlinedText(widget.label, widget.labelColor, share);
    // An absolute position, so controls line up however short their labels are.
    ImGui::SameLine(begin + share + ImGui::GetStyle().ItemSpacing.x);
}

void Draw(ButtonWidget& widget) {
    LabelOf(widget);
    ImGui::PushStyleColor(ImGuiCol_Button, Im(widget.buttonColor));
    ImGui::PushStyleColor(ImGuiCol_Text, Im(widget.captionColor));
    // ImGui hides what follows "##", and the suffix also gives a button without a caption a valid
    // id. The click is raised through `Later`, since a handler could change the very widgets that
    // the page is looping over.
    if (ImGui::Button((widget.caption + "##").c_str(), {0, Units(48)}))
        Panel().Later(&widget, [&widget] { widget.OnClick.Raise(); });
    ImGui::PopStyleColor(2);
    RememberPlace(widget);
}

// Shared by both sliders. `show` draws the ImGui slider on the local copy `value` and tells
// whether it changed; the widget gets the new value through `SetValue`.
template <class Slider, class Value, class Show> void DrawSlider(Slider& widget, Value value, const Show& show) {
    LabelOf(widget);
    const std::string least = TextArg(widget.MinValue()).Show(""), most = TextArg(widget.MaxValue()).Show("");
    ImGui::AlignTextToFramePadding();
    ImGui::TextUnformatted(least.c_str());
    ImGui::SameLine();
    // A negative width ends the slider that far from the right edge: 30 pixels of text and a gap
    // of 8 leave 38 for the largest value.
    ImGui::SetNextItemWidth(-ImGui::CalcTextSize(most.c_str()).x - ImGui::GetStyle().ItemSpacing.x);
    if (show(value)) Panel().Later(&widget, [&widget, value] { widget.SetValue(float(value)); });
    RememberPlace(widget);
    // Like the place above, this asks about the last item, so it has to come before the text of
    // the largest value.
    if (ImGui::IsItemActive()) Panel().HoldsDrag();
    ImGui::SameLine();
    ImGui::TextUnformatted(most.c_str());
}
void Draw(SliderWidget& widget) {
    DrawSlider(widget, widget.Value(), [&](float& value) {
        // The slider keeps the value within its limits and does not turn into a field for typing.
        return ImGui::SliderFloat("##", &value, widget.MinValue(), widget.MaxValue(), "%.2f",
                                  ImGuiSliderFlags_AlwaysClamp | ImGuiSliderFlags_NoInput);
    });
}
void Draw(SliderIntWidget& widget) {
    DrawSlider(widget, widget.Value(), [&](int& value) {
        return ImGui::SliderInt("##", &value, widget.MinValue(), widget.MaxValue(), "%d",
                                ImGuiSliderFlags_AlwaysClamp | ImGuiSliderFlags_NoInput);
    });
}

/// The text field that is being edited. The widget gets the text when the edit ends.
struct WrittenField {
    // An id and not a pointer, so the comparison stays valid even if the widget is destroyed
    // during the edit. Just one field can be edited at a time, so one record is enough.
    ObjectId widget;
    std::string text;
} written;

void DrawField(InputWidget& widget) {
    const bool isThisOne = written.widget == widget.Id();
    // During an edit the draft is shown, while `widget.text` stays untouched by this function.
    std::string text = isThisOne ? written.text : widget.text;
    ImGui::SetNextItemWidth(-1);
    ImGui::PushStyleColor(ImGuiCol_Text, Im(widget.textColor));
    ImGui::PushStyleColor(ImGuiCol_TextDisabled, Im(widget.placeholderColor));
    ImGui::InputTextWithHint("##", widget.placeholderText.c_str(), &text, ImGuiInputTextFlags_AutoSelectAll);
    ImGui::PopStyleColor(2);
    RememberPlace(widget);
    if (ImGui::IsItemActive()) {
        // `text` is gone when the function returns, so the draft is saved in each frame of the
        // edit.
        written = {widget.Id(), text};
        Panel().Writes();
        Panel().HoldsDrag();
    }
    // True in the frame in which the field loses its activity, even if nothing was changed, so
    // `EndEdit` also gets unchanged texts.
    if (!ImGui::IsItemDeactivated()) return;
    written = {};
    // The text is captured by value, because both the local and the draft are gone when the lambda
    // runs.
    Panel().Later(&widget, [&widget, text] { widget.EndEdit(text); });
}
void Draw(InputWidget& widget) {
    LabelOf(widget);
    DrawField(widget);
}
void Draw(TextFieldWidget& widget) {
    if (widget.fontStyle == FontStyle::Monospaced) ImGui::PushFont(Panel().monospaced);
    // Plain text can be edited like any input. Rich text is just shown, with its label on a line
    // above and not in a column beside it.
    if (!widget.richText) {
        LabelOf(widget);
        DrawField(widget);
    } else {
        ImGui::BeginGroup();
        if (!widget.label.empty()) OutlinedText(widget.label, widget.labelColor);
        // A text size of 60 is the normal scale, so 30 gives 0.5.
        const float size = widget.textSize / 60, room = ImGui::GetContentRegionAvail().x;
        ImGui::SetWindowFontScale(size);
        // Shrinks the text to fit but does not enlarge it: 800 wide in a room of 400 halves the
        // scale, while 300 wide keeps it. The width is measured after the scale is set, and the
        // least width of 1 covers an empty text.
        if (widget.textBestFit)
            ImGui::SetWindowFontScale(size * std::min(room / std::max(MarkedTextWidth(widget.text), 1.0f), 1.0f));
        MarkedText(widget.text);
        // The scale belongs to the window, so without this the widgets that follow would be
        // resized too.
        ImGui::SetWindowFontScale(1);
        ImGui::EndGroup();
        RememberPlace(widget);
    }
    if (widget.fontStyle == FontStyle::Monospaced) ImGui::PopFont();
}

void Draw(DropdownWidget& widget) {
    LabelOf(widget);
    ImGui::SetNextItemWidth(-1);
    const bool isOpen =
        ImGui::BeginCombo("##", widget.SelectedValue().value_or("").c_str(), ImGuiComboFlags_HeightLarge);
    // While the list is open, ImGui's last item is one of its entries, so the field's place is only remembered while it
    // is closed.
    if (!isOpen) RememberPlace(widget);
    if (!isOpen) {
        // ImGui closed its list, for instance after a click elsewhere, while the widget still
        // counts it as shown; this brings them together again. The return must skip `EndCombo`,
        // which may be called only after `BeginCombo` returned true.
        if (widget.IsListShown()) Panel().Later(&widget, [&widget] { widget.Close(); });
        return;
    }
    if (!widget.IsListShown()) Panel().Later(&widget, [&widget] { widget.Open(); });
    for (int i = 0; i < int(widget.Options().size()); ++i) {
        const bool isSelected = i == widget.SelectedIndex();
        // Lets two options with the same text be told apart.
        ImGui::PushID(i);
        if (ImGui::Selectable(widget.Options()[size_t(i)].c_str(), isSelected, 0, {0, Units(36)}))
            Panel().Later(&widget, [&widget, i] { widget.Pick(i); });
        ImGui::PopID();
        // Just in the first frame of the list, or it would jump back whenever the tester scrolls.
        if (isSelected && ImGui::IsWindowAppearing() && widget.isOpenedOnSelectedItem) ImGui::SetScrollHereY();
    }
    Panel().ScrollByFinger();
    ImGui::EndCombo();
}

void Draw(TumblerWidget& widget) {
    LabelOf(widget);
    const ImVec2 size(Units(84), Units(48)), low = ImGui::GetCursorScreenPos();
    // The invisible button takes the press, and the switch is painted over it by hand.
    if (ImGui::InvisibleButton("##", size)) Panel().Later(&widget, [&widget] { widget.Toggle(); });
    RememberPlace(widget);
    const float radius = size.y / 2;
    const ImVec2 high(low.x + size.x, low.y + size.y);
    // At a size of 84 by 48 the radius is 24, so the knob's centre lies 60 from the left when on
    // and 24 when off.
    const ImVec2 knob((widget.Value() ? high.x - radius : low.x + radius), low.y + radius);
    ImDrawList& list = *ImGui::GetWindowDrawList();
    list.AddRectFilled(low, high, ImGui::GetColorU32(Im(widget.Value() ? widget.colorOn : widget.colorOff)), radius);
    list.AddCircleFilled(knob, radius * 0.78f, ImGui::GetColorU32(Im(Color(1, 1, 1, 1))));
}

void Draw(SwitchWidget& widget) {
    LabelOf(widget);
    const float arrow = Units(48);
    // The middle gets what two arrows and two gaps leave: 500 - 96 - 16 = 388 with arrows of 48
    // and gaps of 8. It does not get narrower than an arrow.
    const float field =
        std::max(ImGui::GetContentRegionAvail().x - 2 * arrow - 2 * ImGui::GetStyle().ItemSpacing.x, arrow);
    if (ImGui::Button("\uf053", {arrow, arrow})) Panel().Later(&widget, [&widget] { widget.GoLeft(); });
    ImGui::SameLine();
    ImGui::PushStyleVar(ImGuiStyleVar_ButtonTextAlign, ImVec2(0.5f, 0.5f));
    // A press on the option itself goes on to the right, like the right arrow. The suffix keeps
    // the id valid when nothing is selected.
    if (ImGui::Button((widget.SelectedValue().value_or("") + "##option").c_str(), {field, arrow}))
        Panel().Later(&widget, [&widget] { widget.GoRight(); });
    ImGui::PopStyleVar();
    // Stands between the buttons on purpose: the remembered place is that of the option, not of an
    // arrow.
    RememberPlace(widget);
    ImGui::SameLine();
    if (ImGui::Button("\uf054", {arrow, arrow})) Panel().Later(&widget, [&widget] { widget.GoRight(); });
}

void Draw(ColorWidget& widget) {
    LabelOf(widget);
    Color color = widget.CurrentColor();
    ImGui::SetNextItemWidth(-1);
    constexpr ImGuiColorEditFlags flags =
        ImGuiColorEditFlags_AlphaBar | ImGuiColorEditFlags_AlphaPreview | ImGuiColorEditFlags_NoInputs;
    // ImGui writes four floats from this address, so `Color` must hold r, g, b and a in this order
    // without gaps. It edits the local copy, which then goes to the widget.
    if (ImGui::ColorEdit4("##", &color.r, flags))
        Panel().Later(&widget, [&widget, color] { widget.SetCurrentColor(color); });
    RememberPlace(widget);
}

/// Draws the button, the coloured result and the message of a test.
template <class Tests> void DrawResult(Tests& widget) {
    // The label of the result decides whether the test can be run. The answer is kept in a
    // constant so that the begin and end of the disabled part match.
    const bool isAble = widget.view.toggleLabel != "Error";
    if (!isAble) ImGui::BeginDisabled();
    if (ImGui::Button((widget.view.caption + "##run").c_str(), {Units(90), Units(48)}))
        Panel().Later(&widget, [&widget] { widget.ClickButton(); });
    if (!isAble) ImGui::EndDisabled();
    RememberPlace(widget);
    ImGui::SameLine();
    const ImVec2 low = ImGui::GetCursorScreenPos(), high(low.x + Units(120), low.y + Units(48));
    ImGui::GetWindowDrawList()->AddRectFilled(low, high, ImGui::GetColorU32(Im(widget.view.toggleBackground)),
                                              Units(6));
    ImGui::GetWindowDrawList()->AddText({low.x + Units(10), low.y + Units(14)}, IM_COL32_BLACK,
                                        widget.view.toggleLabel.c_str());
    // Reserves the area of the box painted above, so that the message starts to the right of it.
    ImGui::Dummy({Units(120), Units(48)});
    ImGui::SameLine();
    // Inside a group, further lines of the message would begin under its first one and not at the
    // page's left edge.
    ImGui::BeginGroup();
    MarkedText(widget.label);
    ImGui::EndGroup();
}
void Draw(RunnableTestWidget& widget) { DrawResult(widget); }

// Goes back into `DrawWidget`, so groups can hold groups, each indented by 20 more units. The
// indent must be taken back by the same amount.
void DrawNested(GroupWidget& widget) {
    ImGui::Indent(Units(20));
    for (const Ref<Widget>& nested : widget.NestedWidgets())
        if (nested) DrawWidget(*nested);
    ImGui::Unindent(Units(20));
}
template <class Model> void Draw(TestsWidget<Model>& widget) {
    // Folding has a button of its own here, because the button in `DrawResult` runs the tests.
    if (ImGui::ArrowButton("##fold", widget.IsCollapsed() ? ImGuiDir_Right : ImGuiDir_Down))
        Panel().Later(&widget, [&widget] { widget.SetCollapsed(!widget.IsCollapsed()); });
    ImGui::SameLine();
    DrawResult(widget);
    if (!widget.IsCollapsed()) DrawNested(widget);
}

void Draw(GroupWidget& widget) {
    // The widget owns the folded state and imposes it on the header in every frame, so changes
    // made by code show up too.
    ImGui::SetNextItemOpen(!widget.IsCollapsed());
    const bool isOpen = ImGui::CollapsingHeader((widget.label + "##").c_str());
    RememberPlace(widget);
    // The two agree when `isOpen` is the opposite of collapsed, so equal values mean a click. A
    // collapsed group whose header was clicked has true on both sides and is then set to not
    // collapsed.
    if (isOpen == widget.IsCollapsed()) Panel().Later(&widget, [&widget, isOpen] { widget.SetCollapsed(!isOpen); });
    if (!widget.IsCollapsed()) DrawNested(widget);
}

void Draw(LogsWidget& widget) {
    // The group turns the many parts of the console into one item, whose bounds can then be
    // remembered.
    ImGui::BeginGroup();
    DrawConsole(widget);
    ImGui::EndGroup();
    RememberPlace(widget);
}

void Draw(HeaderWidget& widget) {
    ImGui::SetWindowFontScale(1.3f);
    OutlinedText(widget.label, widget.labelColor);
    ImGui::SetWindowFontScale(1);
    RememberPlace(widget);
}

void Draw(SeparatorWidget& widget) {
    const float height = Units(widget.space / 3), width = ImGui::GetContentRegionAvail().x;
    const ImVec2 low = ImGui::GetCursorScreenPos(), text = ImGui::CalcTextSize(widget.label.c_str());
    // Centres the label: 100 wide in 400 begins at 150, and with a gap of 12 the lines run from 0
    // to 138 and from 262 to 400. Without a label there is no gap, and the two lines meet in the
    // middle.
    const float begin = std::max((width - text.x) / 2, 0.0f), gap = text.x > 0 ? Units(12) : 0;
    const float middle = low.y + height / 2;
    if (widget.isLinesVisible) {
        const ImU32 color = ImGui::GetColorU32(ImGuiCol_Text, 0.5f);
        ImGui::GetWindowDrawList()->AddLine({low.x, middle}, {low.x + begin - gap, middle}, color, Units(1.5f));
        ImGui::GetWindowDrawList()->AddLine({low.x + begin + text.x + gap, middle}, {low.x + width, middle}, color,
                                            Units(1.5f));
    }
    ImGui::GetWindowDrawList()->AddText({low.x + begin, middle - text.y / 2}, ImGui::GetColorU32(Im(widget.labelColor)),
                                        widget.label.c_str());
    ImGui::Dummy({width, height});
    RememberPlace(widget);
}

template <class Meter>
requires requires(Meter& meter) { DrawMeter(meter); }
// Takes the widgets that have a `DrawMeter` instead of a `Draw` of their own. The constraint keeps
// other types out, so a kind with neither fails to compile.
void Draw(Meter& meter) { DrawMeter(meter); }

/// Tries the given classes in order and draws the first that fits, so derived classes must come before their bases.
template <class... Kinds> bool DrawAs(Widget& widget) {
    const auto tryOne = [&]<class Kind>(Kind*) {
        Kind* const one = As<Kind>(&widget);
        if (one) Draw(*one);
        return one != nullptr;
    };
    // The null pointers just carry the types. The fold stops at the first class that fits; if none
    // does, nothing is drawn and the result is false.
    return (tryOne(static_cast<Kinds*>(nullptr)) || ...);
}

}  // namespace

void DrawWidget(Widget& widget) {
    if (!widget.IsActive()) {
        // An inactive widget takes up no room, and its old place must not remain as if it were
        // still on the screen.
        widget.place = {};
        return;
    }
    // Many controls use the bare label "##", so the slot of the widget is what keeps their ids
    // apart.
    ImGui::PushID(int(widget.Id().slot));
    if (!widget.isInteractable) ImGui::BeginDisabled();
    // `TextFieldWidget` must stay before `InputWidget`, and the two kinds of test groups before
    // `GroupWidget`, because they can also be drawn as those. A new kind has to be added to this
    // list to appear.
    DrawAs<ButtonWidget, TumblerWidget, SliderWidget, SliderIntWidget, TextFieldWidget, InputWidget, DropdownWidget,
           SwitchWidget, ColorWidget, RunnableTestWidget, TestsGroupWidget, TestsQueueWidget, GroupWidget, LogsWidget,
           HeaderWidget, SeparatorWidget, ChartWidget, FramesChartWidget, NumericMetricWidget, ProfilerMemoryBlock,
           ProfilerManagedBlock>(widget);
    if (!widget.isInteractable) ImGui::EndDisabled();
    ImGui::PopID();
    const Ref<DevMenu> menu = DevMenu::Current();
    // Scrolls once to the widget that was asked for, right after it is drawn, when the cursor is
    // next to it. While the widget is inactive or in a folded group this is not reached, and the
    // request waits.
    if (menu && menu->toReveal == &widget) {
        ImGui::SetScrollHereY();
        menu->toReveal = nullptr;
    }
}

void DrawOverlay(OverlayWidget& widget) {
    if (!widget.IsActive()) return;
    // Must come first, because the overlays below are drawn from the stored place and not at
    // ImGui's cursor.
    widget.place = widget.ScreenPlace();
    if (const ExceptionNotificationWidget* faults = As<ExceptionNotificationWidget>(&widget)) {
        const Vec2 middle = (widget.place.low + widget.place.high) / 2.0f;
        // Half the height of the place, so the dot fills it from top to bottom and sits in the
        // middle of its width.
        const float radius = (widget.place.high.y - widget.place.low.y) / 2;
        if (faults->IsIndicatorShown())
            ImGui::GetForegroundDrawList()->AddCircleFilled({middle.x, middle.y}, radius, IM_COL32(230, 30, 30, 255));
    }
    DrawAs<FramesChartFloatingWidget, SystemMetricWidget>(widget);
}

}  // namespace Probeway::DevPanel

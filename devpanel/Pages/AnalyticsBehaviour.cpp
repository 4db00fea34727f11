/*
 * Builds the analytics page: frame chart, statistics, a small overlay and facts about the system.
 * SetWidgets calls the Add methods, which create the widgets, load the saved settings and connect
 * callbacks that apply a change and store it. An overlay is visible only while measuring is on and
 * its own saved IsActive flag is set.
 */
#include "devpanel/Pages/AnalyticsBehaviour.h"

#include "devpanel/Widgets/ButtonWidget.h"
#include "devpanel/Widgets/ProfilerMemoryBlock.h"
#include "general/Extensions.h"

namespace Probeway::DevPanel {

using Module::General::Extensions;
using Module::General::Analytics::Performance::PerformanceAnalytics;
using Module::General::Analytics::Performance::StandardSystemInformationService;

REGISTER(Probeway::DevPanel::AnalyticsBehaviour, Probeway::DevPanel::DevMenuBehaviour)

static constexpr const char *TITLE_COLOR = "#BCBCBC", *TICK = "\u2713", *CROSS = "\u00d7";

static Ref<TextFieldWidget> NewInformationField(DevMenu& menu, const std::string& label,
                                                const Ref<GroupWidget>& group) {
    const Ref<TextFieldWidget> field = TextFieldWidget::Create(menu, label, "", "", {}, group);
    field->richText = true;
    field->fontStyle = FontStyle::Monospaced;
    return field;
}

void AnalyticsBehaviour::SetWidgets() {
    Menu().BeginGroup("Analytics");
    TumblerWidget::Create(Menu(), "Enable Performance Analytics", false,
                          Callback<bool>(this, &AnalyticsBehaviour::SetPerformanceEnabled));
    AddFrameChart();
    AddStatistics();
    AddSystemMetric();
    AddSystemInformation();
    // Comes after the Add methods, so that it finds the overlays and hides them, even one whose
    // saved flag is on.
    SetPerformanceEnabled(false);
    SeparatorWidget::Create(Menu(), "", 400.0f, false);
    Menu().EndGroup();
}

void AnalyticsBehaviour::SetPerformanceEnabled(bool value) {
    isMeasuring = value;
    PerformanceAnalytics::SetActive(value);
    // The saved flags are read but not changed, so turning measuring off and on brings back the
    // overlays that were visible before. The null checks cover an overlay that could not be added.
    if (framesChartOverlay) framesChartOverlay->SetActive(value && framesChartSaveData->Get().IsActive);
    if (systemMetricWidget) systemMetricWidget->SetActive(value && systemMetricSaveData->Get().IsActive);
}

// ---- the frames ----

void AnalyticsBehaviour::AddFrameChart() {
    using Data = FramesChartFloatingWidget::Data;
    const Ref<GroupWidget> group = GroupWidget::Create(Menu(), "Performance", false);
    // Gets no callback yet, because SetFloating uses the overlay and the controls, which are set
    // up further down.
    const Ref<TumblerWidget> floating =
        TumblerWidget::Create(Menu(), "Floating:", framesChartSaveData->Get().IsActive, {}, group);
    framesChart = FramesChartWidget::Create(Menu(), "Frames Info", group);
    const Ref<Widget> memory = Menu().AddWidget<ProfilerMemoryBlock>();
    const Ref<Widget> managed = Menu().AddWidget<ProfilerManagedBlock>();
    for (const Ref<Widget>& bar : {memory, managed}) group->AddNestedWidget({bar});
    if (!Menu().TryAddOverlayWidget(framesChartOverlay)) return;

    // The first start writes defaults for size, place and flag. This must happen before the copy
    // below is taken, since the controls get their values from that copy.
    if (framesChartSaveData->Get().IsFirstSave) {
        framesChartSaveData->Set(&Data::SizeFactor, 1.0f);
        ResetChartPosition();
        framesChartSaveData->Set(&Data::IsActive, false);
        framesChartSaveData->Set(&Data::IsFirstSave, false);
    }
    const Data saved = framesChartSaveData->Get();
    const Callback<bool> setDrag(this, [this](bool isOn) {
        framesChartOverlay->SetDragStatus(isOn);
        framesChartSaveData->Set(&Data::IsDrag, isOn);
    });
    floatingControls.push_back(TumblerWidget::Create(Menu(), "Drag status:", saved.IsDrag, setDrag, group));
    framesChartOverlay->SetDragStatus(saved.IsDrag);
    framesChartOverlay->SetPosition({saved.Position.x, saved.Position.y});
    framesChartOverlay->OnWidgetDrag.Add(Callback<Vec3>(this, [this](Vec3 at) {
        framesChartSaveData->Set(&Data::Position, {at.x, at.y, at.z});
    }));
    const Callback<float> setSize(this, [this](float factor) {
        framesChartOverlay->SetScale(factor);
        framesChartSaveData->Set(&Data::SizeFactor, factor);
    });
    const Ref<SliderWidget> size =
        SliderWidget::Create(Menu(), "Size", MIN_SIZE_FACTOR, MAX_SIZE_FACTOR, saved.SizeFactor, setSize, group);
    // Uses the slider's own value, so the chart and the slider start out in agreement.
    framesChartOverlay->SetScale(size->Value());
    floatingControls.push_back(size);
    const Callback<> reset(this, &AnalyticsBehaviour::ResetChartPosition);
    floatingControls.push_back(ButtonWidget::Create(Menu(), "", "Reset Position", reset, group));
    // The toggle was created before the defaults were written, so its value is set again. It needs
    // no notification, as SetFloating is called directly below.
    floating->SetValueWithoutNotify(saved.IsActive);
    floating->OnValueChanged.Add(this, &AnalyticsBehaviour::SetFloating);
    SetFloating(saved.IsActive);
}

// Moves the frame chart between the page and the overlay. While measuring is off, a floating chart
// is visible in neither place. The overlay must exist before this is called.
void AnalyticsBehaviour::SetFloating(bool isOn) {
    framesChartSaveData->Set(&FramesChartFloatingWidget::Data::IsActive, isOn);
    framesChartOverlay->SetActive(isOn && isMeasuring);
    framesChart->SetActive(!isOn);
    for (const Ref<Widget>& control : floatingControls) control->SetActive(isOn);
}

void AnalyticsBehaviour::ResetChartPosition() {
    // Half the difference leads to a corner of the screen: a chart of 400 x 200 on 3840 x 2160
    // units gets (-1720, -980). The place is stored as well as applied, so both stay equal.
    const Vec2 corner = (framesChartOverlay->Size() - OverlayWidget::ScreenUnits()) / 2.0f;
    framesChartSaveData->Set(&FramesChartFloatingWidget::Data::Position, {corner.x, corner.y, 0});
    framesChartOverlay->SetPosition(corner);
}

// ---- what was drawn ----

void AnalyticsBehaviour::AddStatistics() {
    statistics = NewInformationField(Menu(), "Statistics", nullptr);
    const Ref<ButtonWidget> refresh =
        ButtonWidget::Create(Menu(), "", "Refresh", Callback<>(this, &AnalyticsBehaviour::RefreshStatistics));
    GroupWidget::Create(Menu(), "Statistics", false, nullptr, {refresh, statistics});
    RefreshStatistics();
    PerformanceAnalytics::OnUpdateFinished.Add(this, &AnalyticsBehaviour::RefreshStatistics);
}

void AnalyticsBehaviour::RefreshStatistics() {
    // Called after updates as well as by the button, so it limits itself: with a rate of 2, a
    // refresh at 10 blocks others until 12. An inactive field returns before nextUpdate is moved,
    // so hidden statistics do not use up a turn.
    if (!statistics->IsActive() || Time::RealNow() < nextUpdate) return;
    nextUpdate = Time::RealNow() + double(STATS_UPDATE_RATE);
    using Service = StandardSystemInformationService;
    statistics->text = Service::InfoBlockToString(Service::GetStatisticsSet(), TITLE_COLOR, TICK, CROSS);
}

// ---- the line in the corner ----

void AnalyticsBehaviour::AddSystemMetric() {
    using Data = SystemMetricWidget::Data;
    if (!Menu().TryAddOverlayWidget(systemMetricWidget)) return;
    if (systemMetricSaveData->Get().IsFirstSave) {
        systemMetricSaveData->Set(&Data::SizeFactor, 1.0f);
        ResetMetricPosition();
        systemMetricSaveData->Set(&Data::IsFirstSave, false);
    }
    const Data saved = systemMetricSaveData->Get();
    const Callback<float> setRate(this, [this](float seconds) {
        systemMetricWidget->SetUpdateRate(seconds);
        systemMetricSaveData->Set(&Data::UpdateRate, seconds);
    });
    const Ref<SliderWidget> rate =
        SliderWidget::Create(Menu(), "Update Frequency", 0.001f, 1, saved.UpdateRate, setRate);
    // As with the chart's size, the overlay follows the slider's value.
    systemMetricWidget->SetUpdateRate(rate->Value());
    const Callback<float> setSize(this, [this](float factor) {
        systemMetricWidget->SetScale(factor);
        systemMetricSaveData->Set(&Data::SizeFactor, factor);
    });
    const Ref<SliderWidget> size =
        SliderWidget::Create(Menu(), "Size", MIN_SIZE_FACTOR, MAX_SIZE_FACTOR, saved.SizeFactor, setSize);
    systemMetricWidget->SetScale(size->Value());
    const Callback<bool> setDrag(this, [this](bool isOn) {
        systemMetricWidget->SetDragStatus(isOn);
        systemMetricSaveData->Set(&Data::IsDrag, isOn);
    });
    const Ref<TumblerWidget> drag = TumblerWidget::Create(Menu(), "Drag status:", saved.IsDrag, setDrag);
    systemMetricWidget->SetDragStatus(saved.IsDrag);
    systemMetricWidget->SetPosition({saved.Position.x, saved.Position.y});
    systemMetricWidget->OnWidgetDrag.Add(Callback<Vec3>(this, [this](Vec3 at) {
        systemMetricSaveData->Set(&Data::Position, {at.x, at.y, at.z});
    }));
    // Stores the choice even while measuring is off; SetPerformanceEnabled then shows the overlay
    // once measuring starts.
    const Callback<bool> setActive(this, [this](bool isOn) {
        systemMetricWidget->SetActive(isOn && isMeasuring);
        systemMetricSaveData->Set(&Data::IsActive, isOn);
    });
    const Ref<TumblerWidget> active = TumblerWidget::Create(Menu(), "Active status:", saved.IsActive, setActive);
    const Ref<ButtonWidget> reset =
        ButtonWidget::Create(Menu(), "", "Reset Position", Callback<>(this, &AnalyticsBehaviour::ResetMetricPosition));
    // The widgets were created without a group and are gathered here, in the order of these braces
    // and not of their creation.
    GroupWidget::Create(Menu(), "Overlay FPS", true, nullptr, {active, drag, size, rate, reset});
}

void AnalyticsBehaviour::ResetMetricPosition() {
    // Like the chart's corner, but on the opposite side in x: a widget of 240 x 60 on 3840 x 2160
    // units gets (1800, -1050).
    const Vec2 room = (OverlayWidget::ScreenUnits() - systemMetricWidget->Size()) / 2.0f, corner(room.x, -room.y);
    systemMetricSaveData->Set(&SystemMetricWidget::Data::Position, {corner.x, corner.y, 0});
    systemMetricWidget->SetPosition(corner);
}

// ---- the machine ----

void AnalyticsBehaviour::AddSystemInformation() {
    const Ref<GroupWidget> group = GroupWidget::Create(Menu(), "System Info");
    ButtonWidget::Create(Menu(), "", "Refresh", Callback<>(this, &AnalyticsBehaviour::RefreshInformation), group);
    ButtonWidget::Create(Menu(), "", "Copy to Clipboard",
                         Callback<>(this, [this] { Extensions::CopyToClipboard(allInformation); }), group);
    // Field i belongs to category i. RefreshInformation relies on this, so the fields must be
    // complete before it runs, and the categories must keep their number and order.
    for (const std::string& category : sysInfoService.GetCategories())
        informationFields.push_back(NewInformationField(Menu(), category, group));
    RefreshInformation();
}

void AnalyticsBehaviour::RefreshInformation() {
    // Emptied first, because the loop appends. The copy button takes this text as the last refresh
    // left it.
    allInformation.clear();
    const std::vector<std::string> categories = sysInfoService.GetCategories();
    for (size_t i = 0; i < categories.size(); ++i) {
        informationFields[i]->text = sysInfoService.GetDefaultSetString(categories[i], TITLE_COLOR, TICK, CROSS);
        std::string title = categories[i];
        // The cast is needed because toupper must not get a negative value, which a plain char can
        // hold for bytes outside ASCII.
        for (char& letter : title) letter = char(std::toupper(static_cast<unsigned char>(letter)));
        allInformation += title + "\n" + informationFields[i]->text + "\n\n";
    }
}

}  // namespace Probeway::DevPanel

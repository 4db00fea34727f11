/*
 * Fills a group of the panel with controls and turns their events into words in the static
 * `heard`, from which the tests read them. The callbacks go through Hear, which puts a space after
 * each word, so one action may leave a sequence such as \"opened changed1 picked1 closed \". The
 * order of the words is therefore the order of the events.
 */
#include "tests/devpanel/WidgetsPage.h"

using namespace Probeway::DevPanel;

REGISTER(WidgetsPage, Probeway::DevPanel::DevMenuBehaviour)

void WidgetsPage::SetWidgets() {
    // The string outlives each panel, so words from an earlier test would otherwise still be in
    // it.
    heard.clear();
    Menu().BeginGroup("Auto Tests");
    // Throws while the group is open, so the panel has to cope with a page that never reached its
    // EndGroup.
    if (fails) throw std::runtime_error("no ink");
    const Ref<GroupWidget> group = GroupWidget::Create(Menu(), "Every kind");
    ButtonWidget::Create(Menu(), "", "Press me", Callback<>(this, [this] { Hear("pressed"); }), group);
    SliderWidget::Create(Menu(), "Decimal", 0, 1, 1,
                         Callback<float>(this, [this](float value) { Hear(Format("{0}", value)); }), group);
    SliderIntWidget::Create(Menu(), "Whole", -10, 10, 0,
                            Callback<int>(this, [this](int value) { Hear(Format("{0}", value)); }), group);
    InputWidget::Create(Menu(), "Line", "hint", "", Callback<const std::string&>(this, &WidgetsPage::Hear), group);
    TextFieldWidget::Create(Menu(), "Text", "", "", {}, group);
    TumblerWidget::Create(Menu(), "Light", false,
                          Callback<bool>(this, [this](bool isOn) { Hear(isOn ? "on" : "off"); }), group);
    const Ref<SwitchWidget> letters = SwitchWidget::Create(Menu(), "Letter", {}, group, {"A", "B", "C"});
    // OnChanged gives both the index and the option, so the tests can see that the two belong
    // together.
    letters->OnChanged.Add(Callback<int, const std::string&>(
        this, [this](int index, const std::string& option) { Hear(Format("{0}{1}", index, option)); }));
    // This callback hears each pick, and OnValueChanged below only one that changes the value.
    // Their different words let a test tell them apart.
    const Ref<DropdownWidget> list = DropdownWidget::Create(
        Menu(), "List", Callback<int>(this, [this](int index) { Hear(Format("picked{0}", index)); }), group,
        {"one", "two"});
    list->OnOpened.Add(Callback<>(this, [this] { Hear("opened"); }));
    list->OnValueChanged.Add(Callback<int>(this, [this](int index) { Hear(Format("changed{0}", index)); }));
    list->OnClosed.Add(Callback<>(this, [this] { Hear("closed"); }));
    ColorWidget::Create(Menu(), "Colour", Callback<Color>(this, [this](Color color) { Hear(HexOf(color)); }), group);
    HeaderWidget::Create(Menu(), "Heading", group);
    SeparatorWidget::Create(Menu(), "Below", 400.0f, true, group);
    Menu().EndGroup();
}

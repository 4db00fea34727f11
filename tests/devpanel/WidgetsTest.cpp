/*
 * Calls the controls of WidgetsPage directly, without fingers or scripts, and checks which values
 * they keep and which events they send. It also tests the functions that read typed numbers. Heard
 * takes the words and leaves the string empty, so each check covers only what happened since the
 * one before.
 */
#include <gtest/gtest.h>

#include "devpanel/FindWidget.h"
#include "devpanel/Widgets/Numbers.h"
#include "tests/devpanel/PanelWorld.h"
#include "tests/devpanel/WidgetsPage.h"

using namespace Probeway::DevPanel;

namespace {

struct ControlsWorld : PanelWorld {
    // The cast to a reference throws when the control is of another type, so a wrong name ends the
    // test at once.
    template <class T> T& Control(const char* name) { return dynamic_cast<T&>(FindWidget(*menu, name)); }
    std::string Heard() { return std::exchange(WidgetsPage::heard, ""); }
};

}  // namespace

TEST(PanelWidgets, SlidersKeepToTheirBounds) {
    ControlsWorld world;
    SliderWidget& slider = world.Control<SliderWidget>("Decimal");
    EXPECT_EQ(slider.Value(), 1);
    slider.SetValueWithoutNotify(5);
    EXPECT_EQ(slider.Value(), 1);
    // Not a number can't be brought within bounds, so the slider keeps its value and sends no
    // event.
    slider.SetValue(std::nanf(""));
    EXPECT_EQ(slider.Value(), 1);
    EXPECT_EQ(world.Heard(), "");
    SliderIntWidget& whole = world.Control<SliderIntWidget>("Whole");
    // Cut, not rounded, which would give 8.
    whole.SetValue(7.9f);
    EXPECT_EQ(whole.Value(), 7);
}

TEST(PanelWidgets, ASwitchGoesRound) {
    ControlsWorld world;
    SwitchWidget& letters = world.Control<SwitchWidget>("Letter");
    // The indices go from 0 to 2. Right from 2C leads to 0A, and left from there back to 2C.
    letters.GoLeft();
    letters.GoRight();
    letters.GoLeft();
    letters.GoLeft();
    EXPECT_EQ(world.Heard(), "2C 0A 2C 1B ");
    // An unknown option clears the choice: the index is -1 and the option's text is empty.
    letters.SetSelectedValue("Z");
    EXPECT_EQ(world.Heard(), "-1 ");
    EXPECT_FALSE(letters.SelectedValue());
}

TEST(PanelWidgets, AListTellsWhatWasPickedAlsoWhenItIsTheSame) {
    ControlsWorld world;
    DropdownWidget& list = world.Control<DropdownWidget>("List");
    list.Enter("two");
    EXPECT_EQ(world.Heard(), "opened changed1 picked1 closed ");
    // An option can also be given by its index. It is chosen already, so it is picked without a
    // change.
    list.Enter("1");
    EXPECT_EQ(world.Heard(), "opened picked1 closed ");
    list.Open();
    list.Close();
    EXPECT_EQ(world.Heard(), "opened closed ");
    EXPECT_THROW(list.Enter("three"), std::runtime_error);
}

TEST(PanelWidgets, ReadNumbersAsPeopleWriteThem) {
    for (const auto& [text, number] : {std::pair("0.5", 0.5f), {" 0,5 ", 0.5f}, {"+2", 2.0f}, {"-1e2", -100.0f}})
        EXPECT_EQ(ReadDecimal(text), number) << text;
    // Refused are words, leftovers after the number, values that are not finite, and 1e99, which
    // is too large for a float.
    for (const char* text : {"", "abc", "1.5x", "nan", "inf", "1e99", "--1"}) EXPECT_FALSE(ReadDecimal(text)) << text;
    EXPECT_EQ(ReadWhole("42"), 42);
    // A whole number may have no decimals and must fit into an int.
    for (const char* text : {"4.2", "99999999999", ""}) EXPECT_FALSE(ReadWhole(text)) << text;
}

// The forms of the small dialog, the offer and the card grid; those that fill the screen stand in WindowScenes.cpp.
#include <algorithm>

#include "engine/ui/Painter.h"
#include "game/Look/CardPiece.h"
#include "game/Look/Theme.h"
#include "game/Look/WindowParts.h"

namespace {

const Vec2 MIDDLE{0.5f};

// The title stands on the panel's upper edge, so the panel lies a little below the middle.
constexpr float TITLE_ROOM = 14;

// Hang counts upwards, so a negative y in `move` lowers the panel; At counts downwards from the
// upper left corner.
Piece WindowPanel(Vec2 size, Vec2 move = {0, -TITLE_ROOM}) {
    Piece panel("Window");
    panel.Hang(MIDDLE, move, size).With("Panel", {{"look", "Window"}});
    return panel;
}

// For pieces that hang at a place of their own: without the hint, the panel's Group would line
// them up as further rows of its column.
Piece OutOfGroup(Piece piece) {
    piece.With("LayoutHint", {{"isIgnored", true}});
    return piece;
}

// A row of a column: a text at the left, a switch at the right.
Piece SwitchRow(const WindowFile& window, const Node& form) {
    // Text looks its words up by key, so the bare form [text, name] is wrapped in a map under
    // "text".
    Node text = Node::Map();
    text.Set("text", form);  // with its name, by which it is translated
    // A name such as "Sound" goes to the switch itself, while the row around it becomes
    // "SoundRow".
    const std::string element = form[1].AsString();
    Piece row(element + "Row");
    row.Hang(MIDDLE, Vec2(0), {400, 64}).With("Panel", {{"look", "Row"}});
    const WindowFile words(text, window.name);
    Piece label = words.Text("text", 22, "Left");
    label.node.Set("name", "text");
    // The 120 at the right keep the words clear of the switch, which is 84 wide.
    label.Fill({22, 0, 120, 0});
    Piece toggle(element);
    toggle.Hang({1, 0.5f}, {-58, 0}, {84, 44}).With("Toggle", {{"isOn", true}});
    return row.Add(label).Add(toggle);
}

/// A text of its own height below the others.
Piece Line(const WindowFile& window, const Node& form) {
    Node text = Node::Map();
    text.Set("text", form);
    const float size = form.Size() > 2 ? form[1].AsFloat() : 22;
    return WindowFile(text, window.name).Text("text", size).Hang(MIDDLE, Vec2(0), {492, size * 1.4f});
}

// Two cells of 238 and the gap of 16 make 492, the width of the window's other rows. The height of
// 60 is that of a single row of choices.
Piece Choices(const WindowFile& window) {
    Piece grid("Choices");
    const Theme& theme = Theme::Get();
    const Vec2 cell(238, 60);
    grid.Hang(MIDDLE, Vec2(0), {492, 60})
        .With("Group", {{"direction", "Grid"}, {"cell", NodeOf(cell)}, {"spacing", NodeOf(Vec2(16))}, {"columns", 2}})
        .With("SizeFitter");
    for (const Node& form : window.file["choices"].Items()) {
        Piece choice(form[1].AsString());
        choice.Hang(MIDDLE, Vec2(0), cell).With("Button", {{"kind", "Plain"}, {"text", form[0].AsString()}});
        // Every choice carries its tick from the start, hidden, so choosing one only has to show
        // it. It takes no touches, so a press on that corner still reaches the button.
        choice.Add(Piece("tick")
                       .Hang({1, 1}, {-8, -6}, {30, 30})
                       .With("Panel", {{"look", "Tick"}, {"color", HexOf(theme.white)}, {"isTouchTarget", false}})
                       .Hidden());
        grid.Add(choice);
    }
    return grid;
}

/// A heading over cards in one line, which scrolls sideways when they do not fit;
/// without a heading they stand in the middle. The cards lie below "NAME/list/cards". Of a form
/// { "name", "title": [text, name], "cell": [width, height], "cards": [...] }.
Piece CardRow(const WindowFile& window, const Node& form, float width, float height) {
    // The words come from the row's own form, not from the window's file, so "title" here is the
    // row's heading and not the window's title.
    const WindowFile words(form, window.name);
    const float heading = form.Has("title") ? 40.0f : 0.0f;
    const Vec2 cell(form["cell"][0].AsFloat(179), form["cell"][1].AsFloat(226));
    Piece row(form["name"].AsString());
    if (form.Has("title")) row.Add(words.Text("title", 24, "Left").At({22, 0, width - 44, 34}));
    Piece list("list");
    // The list is the fixed opening and "cards" the strip that moves behind it. "./cards" names
    // the child added below, so the two names must stay alike. The image has alpha 00 and lets the
    // panel show through.
    list.At({0, heading, width, height - heading})
        .With("Image", {{"color", "#FFFFFF00"}})
        .With("Mask")
        .With("ScrollArea", {{"content", "./cards"}, {"isHorizontal", true}, {"isVertical", false}});
    Piece cards = RowContent("cards", 100);
    cards.With("Group", {{"direction", "Row"},
                         {"spacing", NodeOf(Vec2(12, 0))},
                         {"padding", NodeOf(Vec4(22, 0, 22, 0))},
                         {"alignment", NodeOf(Vec2(heading > 0 ? 0 : 0.5f, 0.5f))}});
    // The strip is never narrower than the opening, which gives few cards room to stand in the
    // middle. In a width of 1012, five cards of 179 need 5 * 179 + 4 * 12 + 44 = 987 and fit; six
    // need 1178, so the strip scrolls by up to 166.
    cards.With("SizeFitter", {{"fitsWidth", true}, {"fitsHeight", false}, {"least", NodeOf(Vec2(width, 0))}});
    for (const Node& card : form["cards"].Items()) cards.Add(CardPiece(window, card, cell, 0.66f));
    return row.Add(list.Add(cards));
}

// Stacks whatever the file has into one column, in the order in which the pieces are added here;
// moving a block moves its row in the window. The padding leaves 580 - 2 * 44 = 492 for the rows.
// The height of 300 is only a start, since the SizeFitter fits the panel to its rows.
Piece BuildSmallWindow(const WindowFile& window) {
    const Node& file = window.file;
    Piece panel = WindowPanel({580, 300});
    panel.With("Group", {{"direction", "Column"},
                         {"padding", NodeOf(Vec4(44, 34, 44, 58))},
                         {"spacing", NodeOf(Vec2(0, 12))},
                         {"fitsHeight", true},
                         {"fillsWidth", true}});
    panel.With("SizeFitter");

    if (file.Has("picture")) {
        // The column counts only this place of 150, so the rays of 280 can reach beyond it without
        // pushing the other rows apart. They are added before the picture to lie behind it.
        Piece place("PicturePlace");
        place.Hang(MIDDLE, Vec2(0), {150, 150});
        place.Add(Piece("Rays")
                      .Hang(MIDDLE, Vec2(0), {280, 280})
                      .With("Panel", {{"look", "Rays"}, {"isTouchTarget", false}}));
        Piece picture = window.Picture(file["picture"], 150, 4);
        picture.With("Arrival", {{"seconds", 0.45}, {"from", NodeOf(Vec2(0))}, {"fromScale", 0}, {"overshoot", 0.15}});
        panel.Add(place.Add(picture));
    }
    if (file.Has("field")) {
        // The form is [hint, name]; the name is that of the piece, by which the field can be
        // found.
        Piece field(file["field"][1].AsString());
        field.Hang(MIDDLE, Vec2(0), {400, 60})
            .With("TextField", {{"hint", file["field"][0].AsString()}, {"limit", file["limit"].AsInt()}});
        panel.Add(field);
    }
    for (const Node& form : file["switches"].Items()) panel.Add(SwitchRow(window, form));
    if (file.Has("choices")) panel.Add(Choices(window));
    if (file.Has("text")) panel.Add(window.Text("text", 22).Hang(MIDDLE, Vec2(0), {492, 30}));
    if (file.Has("bar")) {  // [value, name]
        // The column stretches its rows to the full width; the place takes that stretch, and the
        // bar inside keeps its 440.
        Piece place("BarPlace");
        place.Hang(MIDDLE, Vec2(0), {492, 28});
        panel.Add(place.Add(HeartBar(file["bar"], MIDDLE, Vec2(0), {440, 20})));
    }
    for (const Node& form : file["lines"].Items()) panel.Add(Line(window, form));
    if (file.Has("note")) panel.Add(window.Text("note", 18).Hang(MIDDLE, Vec2(0), {492, 24}));
    if (file["buttons"].Size() > 0) {
        Piece row("Buttons");
        row.Hang(MIDDLE, Vec2(0), {492, 72}).With("Group", {{"spacing", NodeOf(Vec2(20, 0))}, {"fitsWidth", true}});
        for (const Node& form : file["buttons"].Items()) row.Add(WindowButton(window, form, 72));
        panel.Add(row);
    }
    panel.Add(OutOfGroup(WindowTitle(window))).Add(OutOfGroup(CloseButton()));
    return WindowRoot(window, false).Add(panel);
}

// Nothing is stacked by a Group here: each piece has a fixed place on a panel of 880 by 500, with
// the stage at the left and the offer's words, rows, price and button at the right. A change to
// one height therefore means moving the pieces below it by hand.
Piece BuildOfferWindow(const WindowFile& window) {
    const Theme& theme = Theme::Get();
    const Node& file = window.file;
    Piece panel = WindowPanel({880, 500});

    Piece stage("Stage");
    const Vec2 stageSize(372, 456);
    const std::string above = HexOf(theme.Find("offer_a")), below = HexOf(theme.Find("offer_b"));
    // The mask cuts the rays, 640 across, and any picture that reaches over the edge down to the
    // stage of 372 by 456.
    stage.At({22, 22, stageSize.x, stageSize.y})
        .With("Image", {{"color", above}, {"colorBelow", below}, {"radius", 22}})
        .With("Mask");
    Piece rays("Rays");
    rays.Hang(MIDDLE, Vec2(0), {640, 640})
        .With("Panel", {{"look", "Rays"}, {"color", HexOf(Faded(theme.white, 0.28f))}, {"isTouchTarget", false}});
    stage.Add(rays);
    // Shares of 0.5 and 0.5 put a picture's middle at (186, 228). Later pictures lie over earlier
    // ones.
    for (const Node& form : file["pictures"].Items()) {  // [model, x, y, size, name], x and y as shares of the stage
        const float size = form[3].AsFloat(200);
        Piece picture(form[4].AsString());
        picture.At(Area::Around({form[1].AsFloat() * stageSize.x, form[2].AsFloat() * stageSize.y}, size, size))
            .With("Image", {{"picture", form[0].AsString()}, {"edge", 4}, {"isTouchTarget", false}});
        stage.Add(picture);
    }
    panel.Add(stage);
    if (file.Has("badge")) {
        // A badge is either a bare text or [text, name]. The list form lets the file name the
        // piece; a bare text leaves it as "Badge". The old price below works alike.
        const bool isFilled = file["badge"].IsList();
        Piece badge(isFilled ? file["badge"][1].AsString() : "Badge");
        badge.At(Area::Around({78, 84}, 100, 100))
            .With("Panel", {{"look", "Star"}, {"isTouchTarget", false}})
            .With("Label", {{"text", isFilled ? file["badge"][0] : file["badge"]},
                            {"size", 24},
                            {"color", HexOf(theme.white)},
                            {"isOneLine", true}});
        panel.Add(badge);
    }

    constexpr float left = 424, width = 420;
    panel.Add(window.Text("text", 24, "Left").At({left, 56, width, 42}));
    const std::vector<Node>& rows = file["rows"].Items();
    // The rows begin at 107, 175 and 243, and the third ends at 301, above the note at 314. A
    // fourth would begin at 311 and run into the note, so three is the most that fit beside one.
    for (size_t i = 0; i < rows.size(); ++i) {  // [picture, text, name]
        Piece row(rows[i][2].AsString());
        row.At({left, 107 + 68 * float(i), width, 58}).With("Panel", {{"look", "Row"}});
        row.Add(Piece("icon")
                    .At(Area::Around({37, 29}, 60, 60))
                    .With("Image", {{"picture", rows[i][0].AsString()}, {"edge", 2}, {"isTouchTarget", false}}));
        Node words = Node::Map();
        words.Set("text", rows[i][1]);
        // All rows keep their words under the same key "text"; adding the row's name to the
        // window's tells them apart.
        Piece text = WindowFile(words, window.name + "/" + rows[i][2].AsString()).Text("text", 20, "Left");
        text.Change("Label", "hasMarks", true).node.Set("name", "text");
        panel.Add(row.Add(text.Fill({76, 0, 12, 0})));
    }
    if (file.Has("note"))
        panel.Add(window.Text("note", 15).At({left, 314, width, 42}).Change("Label", "color", HexOf(theme.textSoft)));
    if (file.Has("old")) {
        Piece old(file["old"].IsList() ? file["old"][1].AsString() : "OldPrice");
        old.At({left, 358, width, 28})
            .With("Label", {{"text", file["old"].IsList() ? file["old"][0] : file["old"]},
                            {"size", 20},
                            {"color", HexOf(theme.textSoft)},
                            {"isStruckThrough", true}});
        panel.Add(old);
    }
    // 8 units of room on either side centre the 404 wide button in the column of 420.
    if (file.Has("button")) panel.Add(WindowButton(window, file["button"], 76).At({left + 8, 388, 404, 76}));
    panel.Add(WindowTitle(window)).Add(CloseButton());
    return WindowRoot(window, false).Add(panel);
}

// Builds one of two layouts: with "rows", several lines of cards that each scroll sideways;
// otherwise a single grid of five columns that scrolls as a whole. Tabs, title and note are shared
// and come first.
Piece BuildGridWindow(const WindowFile& window) {
    const Node& file = window.file;
    const Vec2 size(1040, file["height"].AsFloat(584)), cell(179, 226);
    // On a screen 720 high this sets the panel's lower edge BANNER_ROOM above the bottom, whatever
    // its height: half the height is added here and taken off again from the middle to the edge.
    // The -20 keeps a low panel from sinking further below the middle.
    Piece panel = WindowPanel(size, {0, std::max(-20.0f, BANNER_ROOM + (size.y - 720) / 2)});
    AddTabs(panel, window, 40, 110);
    if (file.Has("title")) panel.Add(WindowTitle(window));
    // Where the cards may begin: below the note, which ends at 66, or else below the title, or
    // else just inside the panel's edge.
    const float top = file.Has("note") ? 68.0f : file.Has("title") ? 40.0f : 14.0f;
    if (file.Has("note")) panel.Add(window.Text("note", 20, "Left").At({40, 34, 700, 32}));

    if (const std::vector<Node>& rows = file["rows"].Items(); !rows.empty()) {
        // The rows share the height evenly. At 584 with a title and no note, two rows get (584 -
        // 40 - 14) / 2 = 265 each, of which 12 stay free as the gap.
        const float width = size.x - 28, height = (size.y - top - 14) / float(rows.size());
        for (size_t i = 0; i < rows.size(); ++i) {
            const Area area{14, top + height * float(i), width, height - 12};
            panel.Add(CardRow(window, rows[i], area.w, area.h).At(area));
        }
        if (file.Has("button")) panel.Add(WindowButton(window, file["button"], 68).Hang({0.5f, 0}, {0, 54}, {300, 68}));
        AddCounters(panel, window, {-73, 34});
        // Leaves early, so a file with "rows" never has its "cards" read. Button, counters and
        // cross have to be added on both ways out.
        return WindowRoot(window, false).Add(panel.Add(CloseButton()));
    }

    Piece list("List");
    list.At({14, top, size.x - 28, size.y - top - 14})
        .With("Image", {{"color", "#FFFFFF00"}})
        .With("Mask")
        .With("ScrollArea", {{"content", "./Cards"}});
    Piece cards = ListContent("Cards");
    // What five cards and four gaps leave of the list's width, halved: (1012 - 895 - 72) / 2 =
    // 22.5. As padding it centres the full rows. Other cell widths or columns need this sum
    // changed with them.
    const float side = (size.x - 28 - 5 * cell.x - 4 * 18) / 2;
    // A window with a height of its own centres its cards; one of the usual height fills from the
    // left, so a last row that is not full starts under the first column.
    cards.With("Group", {{"direction", "Grid"},
                         {"cell", NodeOf(cell)},
                         {"spacing", NodeOf(Vec2(18, 18))},
                         {"columns", 5},
                         {"padding", NodeOf(Vec4(side, 22, side, file.Has("note") ? 10 : 22))},
                         {"alignment", NodeOf(Vec2(file.Has("height") ? 0.5f : 0.0f, 1))}});
    cards.With("SizeFitter").With("Arrival", {{"isOneByOne", true}});
    for (const Node& form : file["cards"].Items()) cards.Add(CardPiece(window, form, cell, 0.66f));
    panel.Add(list.Add(cards));
    // Hangs from the panel's lower edge and not from the list, so it stays in place while the
    // cards scroll.
    if (file.Has("button")) panel.Add(WindowButton(window, file["button"], 68).Hang({0.5f, 0}, {0, 54}, {300, 68}));
    AddCounters(panel, window, {-73, 34});
    panel.Add(CloseButton());
    return WindowRoot(window, false).Add(panel);
}

WINDOW_KIND("small", BuildSmallWindow)
WINDOW_KIND("offer", BuildOfferWindow)
WINDOW_KIND("grid", BuildGridWindow)

}  // namespace

// The windows that fill the screen: the stage with its 3D preview, and the road of a season.
#include "engine/ui/Painter.h"
#include "game/Look/CardPiece.h"
#include "game/Look/Theme.h"
#include "game/Look/WindowParts.h"

namespace {

// The page's title beside the back arrow.
Piece PageTitle(const WindowFile& window) {
    const Theme& theme = Theme::Get();
    const Node& form = window.file["title"];
    Piece title = window.Text("title", 30, "Left");
    title.Hang({0, 1}, {107 + 200, -56}, {400, 44})
        .Change("Label", "color", HexOf(theme.white))
        .Change("Label", "outline", 2.5)
        .Change("Label", "isOneLine", true);
    if (!form.IsList()) title.node.Set("name", "Title");
    return title;
}

// Shows what the camera of that picture sees; without a camera, the two colours.
Piece Preview(const WindowFile& window, const char* color, const char* colorBelow) {
    const std::string picture = window.file["preview"].AsString("camera_" + window.name);
    Piece preview("Preview");
    preview.Fill().With("Image", {{"picture", picture}, {"color", color}, {"colorBelow", colorBelow}});
    return preview;
}

// A wide card of a list: picture, name and note, and at the right a button. When there are several buttons, code shows
// one of them.
Piece WideCard(const WindowFile& window, const Node& form, Vec2 size) {
    const Theme& theme = Theme::Get();
    constexpr float picture = 104, button = 150;
    const float width = size.x - picture - button - 42;
    const auto text = [&](const char* key, float height, Area area) {
        return Piece(form[key][1].AsString())
            .At(area)
            .With("Label", {{"text", form[key][0]}, {"size", height}, {"smallestSize", 12}, {"align", "Left"}});
    };
    Piece card(form["name"].AsString());
    card.Hang(Vec2(0), Vec2(0), size).With("Panel", {{"look", "Row"}, {"isTouchTarget", false}});
    card.Add(CardIcon(form, {10, (size.y - picture) / 2, picture, picture}));
    card.Add(text("title", 22, {picture + 20, 30, width, 32}));
    card.Add(text("note", 16, {picture + 20, 62, width, size.y - 74})
                 .Change("Label", "isOnTop", true)
                 .Change("Label", "color", HexOf(theme.textSoft)));
    for (const Node& one : form["buttons"].Items())
        card.Add(WindowButton(window, one, 60).At({size.x - button - 14, (size.y - 60) / 2, button, 60}));
    return card;
}

Piece BuildStageWindow(const WindowFile& window) {
    const Theme& theme = Theme::Get();
    const Node& file = window.file;
    Piece root = WindowRoot(window, true);
    root.Add(Preview(window, "#EBB3CE", "#DDB4E2").With("TurnByDrag"));
    root.Add(BackButton()).Add(PageTitle(window));
    AddCounters(root, window, {-24, -56});

    // The pet: its middle stands at 26 % of the width.
    if (file["arrows"].Size() == 2) {
        root.Add(Piece(file["arrows"][0].AsString())
                     .Hang({0, 0.46f}, {68, 0}, {68, 68})
                     .With("Button", {{"shape", "Round"}, {"kind", "Plain"}, {"picture", "sign_back"}}));
        root.Add(Piece(file["arrows"][1].AsString())
                     .Hang({1, 0.46f}, {-668, 0}, {68, 68})
                     .With("Button", {{"shape", "Round"}, {"kind", "Plain"}, {"picture", "sign_forward"}}));
    }
    if (file.Has("plate")) {
        Piece plate(file["plate"].IsList() ? file["plate"][1].AsString() : "Plate");
        plate.Hang({0.263f, 0}, {0, 122}, {230, 54})
            .With("Panel", {{"look", "Pill"}, {"isTouchTarget", false}})
            .With("Label", {{"text", file["plate"].IsList() ? file["plate"][0] : file["plate"]},
                            {"size", 26},
                            {"smallestSize", 16},
                            {"isOneLine", true},
                            {"color", HexOf(theme.white)}});
        root.Add(plate);
    }
    if (file.Has("love")) {
        Piece bar = HeartBar(file["love"], {0.263f, 0}, {11, 75}, {190, 16});
        bar.Add(Piece("heart")
                    .Hang({0, 0.5f}, {-20, 0}, {40, 40})
                    .With("Image", {{"picture", "heart"}, {"edge", 2.5}, {"isTouchTarget", false}}));
        root.Add(bar);
    }

    const int columns = file["columns"].AsInt(3);
    const Vec2 size(590, 508);
    const Vec2 cell = columns == 1 ? Vec2(550, 136) : Vec2(166, 206);  // three wide ones are seen at once
    Piece panel("Panel");
    panel.Hang({1, 0.5f}, {-24 - size.x / 2, BANNER_ROOM + (size.y - 720) / 2}, size)
        .With("Panel", {{"look", "Window"}});
    AddTabs(panel, window, 29, 104);
    const bool hasButton = file.Has("button") || file.Has("buttons");
    const float bottom = hasButton ? 106.0f : 14.0f;
    Piece list("List");
    list.At({14, 14, size.x - 28, size.y - 14 - bottom})
        .With("Image", {{"color", "#FFFFFF00"}})
        .With("Mask", {{"fade", hasButton ? 32 : 0}, {"fadeColor", HexOf(Blend(theme.panel, theme.panelLow, 0.8f))}})
        .With("ScrollArea", {{"content", "./Cards"}});
    Piece cards = ListContent("Cards");
    const float side = (size.x - 28 - float(columns) * cell.x - float(columns - 1) * 16) / 2;
    const float above = columns == 1 ? 20 : 36, below = columns == 1 ? 20 : 16;
    cards.With("Group", {{"direction", "Grid"},
                         {"cell", NodeOf(cell)},
                         {"spacing", NodeOf(Vec2(16, 16))},
                         {"columns", columns},
                         {"padding", NodeOf(Vec4(side, above, side, below))},
                         {"alignment", NodeOf(Vec2(0, 1))}});
    cards.With("SizeFitter").With("Arrival", {{"isOneByOne", true}});
    // Further lists in the same place, one for each tab; code fills them and shows one.
    for (const Node& called : file["lists"].Items()) {
        Piece further(list);
        further.node.Set("name", called.AsString());
        panel.Add(further.Add(cards).Hidden());
    }
    for (const Node& form : file["cards"].Items())
        cards.Add(columns == 1 ? WideCard(window, form, cell) : CardPiece(window, form, cell, 0.66f));
    panel.Add(list.Add(cards));
    if (file.Has("button")) panel.Add(WindowButton(window, file["button"], 68).Hang({0.5f, 0}, {0, 64}, {300, 68}));
    if (file.Has("buttons")) {  // those that are shown share the row
        Piece row("Buttons");
        row.Hang({0.5f, 0}, {0, 64}, {size.x - 50, 68})
            .With("Group", {{"spacing", NodeOf(Vec2(16, 0))}, {"fitsWidth", true}});
        for (const Node& form : file["buttons"].Items())
            row.Add(WindowButton(window, form, 68).With("LayoutHint", {{"preferred", NodeOf(Vec2(262, 68))}}));
        panel.Add(row);
    }
    return root.Add(panel);
}

Piece BuildTrackWindow(const WindowFile& window) {
    const Theme& theme = Theme::Get();
    const Node& file = window.file;
    constexpr float step = 216;
    const float line = 1 - 0.615f;  // the line's height as a share of the screen's, from below
    const std::vector<Node>& marks = file["marks"].Items();

    Piece root = WindowRoot(window, true);
    root.Add(Preview(window, "#BFE6F2", "#A9D98C"));
    Piece list("List");
    list.Fill()
        .With("Image", {{"color", "#FFFFFF00"}})
        .With("ScrollArea", {{"content", "./Marks"}, {"isHorizontal", true}, {"isVertical", false}});
    Piece road = RowContent("Marks", step * float(marks.size()) + 40);

    const std::string player = file["you"][1].AsString("you");
    const Vec2 left(0, line), right(1, line);
    Piece track("Track");
    track.With("Element", {{"anchorMin", NodeOf(left)}, {"anchorMax", NodeOf(right)}, {"size", NodeOf(Vec2(0, 32))}});
    track.With("Track",
               {{"value", file["you"][0]}, {"step", step}, {"player", "./" + player}, {"isTouchTarget", false}});
    track.Add(Piece(player)
                  .Hang({0, 0.5f}, {0, -78}, {76, 76})
                  .With("Panel", {{"look", "Portrait"},
                                  {"picture", file["pet"].IsList() ? file["pet"][0] : file["pet"]},
                                  {"color", HexOf(theme.white)}})
                  .Add(window.Text("score", 20)
                           .Hang({0.5f, 0}, {0, -14}, {120, 28})
                           .Change("Label", "color", HexOf(theme.white))
                           .Change("Label", "outline", 2)));

    Piece cards("Cards");
    cards.Fill();
    for (size_t i = 0; i < marks.size(); ++i) {
        const Node& form = marks[i];
        const bool isBig = form["big"].AsBool();
        const Vec2 size = isBig ? Vec2(206, 236) : Vec2(172, 196);
        const std::string state = form["state"].AsString("locked");
        const float x = step * (float(i) + 0.5f);
        if (state == "get") {
            const std::string color = HexOf(Faded(theme.white, 0.6f));
            Piece rays("rays");
            rays.Hang({0, line}, {x, 58 + size.y / 2}, {460, 460})
                .With("Panel", {{"look", "Rays"}, {"color", color}, {"isTouchTarget", false}});
            cards.Add(rays);
        }
        Node described = form;
        described.Set("state", state);
        Piece card = CardPiece(window, described, size, isBig ? 0.9f : 0.74f);
        // Over its mark, its lower edge 58 above the line.
        card.Change("Element", "anchorMin", NodeOf(Vec2(0, line)))
            .Change("Element", "anchorMax", NodeOf(Vec2(0, line)))
            .Change("Element", "position", NodeOf(Vec2(x, 58 + size.y / 2)))
            .Change("Card", "hasTail", true);
        const bool isReached = state == "done" || state == "get";
        card.Add(Piece("score")
                     .Hang({0.5f, 0}, {0, -58}, {54, 54})
                     .With("Image", {{"color", HexOf(isReached ? theme.heart : theme.Find("#E9D6C6"))},
                                     {"radius", 27},
                                     {"border", 5},
                                     {"borderColor", HexOf(theme.white)},
                                     {"isTouchTarget", false}})
                     .With("Label", {{"text", form["score"].AsString()},
                                     {"size", 20},
                                     {"color", HexOf(theme.white)},
                                     {"isOneLine", true}}));
        cards.Add(card);
    }
    root.Add(list.Add(road.Add(track).Add(cards)));
    constexpr float LEFT = 36;  // units from the middle: on 4:3 the counters reach that far
    root.Add(BackButton()).Add(WindowTitle(window).Change("Element", "position", NodeOf(Vec2(-LEFT, -60))));
    AddCounters(root, window, {-24, -56});
    if (file.Has("button")) root.Add(WindowButton(window, file["button"], 68).Hang({1, 0}, {-174, 61}, {300, 68}));
    return root;
}

/// One of a few that share the width; code gives them their size (CrossPromoMenu).
Piece PosterCard(const WindowFile& window, const Node& form, float anchor) {
    const Vec2 size(460, 480);
    const std::string name = form["name"].AsString();
    Piece card(name);
    card.Hang({anchor, 0.5f}, Vec2(0), size).With("Panel", {{"look", "Card"}});
    card.Add(CardIcon(form, Area::Around({size.x / 2, 158}, 270, 270)));
    Piece title("title");
    title.At({16, 308, size.x - 32, 48})
        .With("Label", {{"text", form["title"].AsString()}, {"size", 34}, {"smallestSize", 20}, {"isOneLine", true}});
    window.Translate(title, name, form["title"].AsString());
    return card.Add(title).Add(WindowButton(window, form["button"], 84).At({50, 372, size.x - 100, 84}));
}

Piece BuildPosterWindow(const WindowFile& window) {
    const Theme& theme = Theme::Get();
    const Node& file = window.file;
    Piece root = WindowRoot(window, true);
    const std::string above = HexOf(Blend(theme.Find("offer_a"), theme.white, 0.5f));
    const std::string below = HexOf(Blend(theme.Find("offer_b"), theme.white, 0.35f));
    const std::string prints = HexOf(Faded(theme.white, 0.35f));
    root.Add(Piece("Ground").Fill().With("Image", {{"color", above}, {"colorBelow", below}}));
    root.Add(Piece("Prints").Fill().With("Panel", {{"look", "Prints"}, {"color", prints}, {"isTouchTarget", false}}));
    const std::vector<Node>& forms = file["cards"].Items();
    Piece cards("Cards");
    cards.Fill({0, 14, 0, 0});
    for (size_t i = 0; i < forms.size(); ++i)
        cards.Add(PosterCard(window, forms[i], 0.04f + 0.92f * (float(i) + 0.5f) / float(forms.size())));
    root.Add(cards).Add(BackButton()).Add(WindowTitle(window).Change("Element", "position", NodeOf(Vec2(0, -60))));
    if (file.Has("button")) {
        Piece button = WindowButton(window, file["button"], 72).Hang({0.5f, 0}, {0, 70}, {430, 72});
        button.Add(Piece("picture")
                       .Hang({0, 0.5f}, {8, 8}, {104, 104})
                       .With("Image", {{"edge", 4}, {"isTouchTarget", false}}));
        root.Add(button);
    }
    return root;
}

WINDOW_KIND("poster", BuildPosterWindow)
WINDOW_KIND("stage", BuildStageWindow)
WINDOW_KIND("track", BuildTrackWindow)

}  // namespace

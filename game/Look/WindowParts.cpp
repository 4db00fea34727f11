#include "game/Look/WindowParts.h"

#include <cctype>

#include "game/Look/Parts.h"

Piece WindowRoot(const WindowFile& window, bool isFullScreen) {
    Piece root(window.file["id"].AsString(window.name));
    root.Fill();
    if (isFullScreen)
        root.With("Opacity").With("WindowMotion", {{"isFullScreen", true}});
    else
        root.With("Panel", {{"look", "Shade"}}).With("WindowMotion");
    return root;
}

Piece WindowTitle(const WindowFile& window) {
    const Theme& theme = Theme::Get();
    const Node& form = window.file["title"];
    const std::string text = form.IsList() ? form[0].AsString() : form.AsString();
    const std::string element = form.IsList() ? WindowFile::NameIn(form) : "Title";
    Piece title(element);
    title.Hang({0.5f, 1}, Vec2(0), {240, 64})
        .With("Panel", {{"look", "Title"}})
        .With("Label", {{"text", text},
                        {"size", 34},
                        {"color", HexOf(theme.white)},
                        {"outline", 2.5},
                        {"outlineColor", HexOf(theme.titleLip)},
                        {"isOneLine", true}})
        .With("SizeFitter", {{"fitsWidth", true}, {"fitsHeight", false}});
    window.Translate(title, element, text);
    return title;
}

Piece WindowButton(const WindowFile& window, const Node& form, float height) {
    const std::string kind = form[0].AsString(), text = form[1].AsString();
    if (!form.IsList() || form.Size() != 4)
        Content::Report("ui/windows/" + window.name + ".window", form.line, "a button is [kind, text, picture, name]");
    std::string kindName = kind.empty() ? "Plain" : kind;
    kindName[0] = char(std::toupper(kindName[0]));
    Piece button(WindowFile::NameIn(form));
    button.Hang(Vec2(0.5f), Vec2(0), {200, height})
        .With("Button", {{"kind", kindName}, {"text", text}, {"picture", form[2].AsString()}});
    window.Translate(button, WindowFile::NameIn(form), text);
    return button;
}

Piece CloseButton() {
    Piece close("Close");
    close.Hang(Vec2(1), {-12, -12}, {60, 60})
        .With("Button", {{"shape", "Round"}, {"kind", "Close"}, {"picture", "sign_cross"}});
    return close;
}

Piece BackButton() {
    Piece back("Close");
    back.Hang({0, 1}, {56, -56}, {60, 60})
        .With("Button", {{"shape", "Round"}, {"kind", "Plain"}, {"picture", "sign_back"}});
    return back;
}

Piece ListContent(const std::string& name) {
    Piece content(name);
    content.With("Element", {{"anchorMin", NodeOf(Vec2(0, 1))},
                             {"anchorMax", NodeOf(Vec2(1, 1))},
                             {"pivot", NodeOf(Vec2(0.5f, 1))},
                             {"size", NodeOf(Vec2(0, 100))}});
    return content;
}

Piece RowContent(const std::string& name, float width) {
    Piece content(name);
    content.With("Element", {{"anchorMin", NodeOf(Vec2(0, 0))},
                             {"anchorMax", NodeOf(Vec2(0, 1))},
                             {"pivot", NodeOf(Vec2(0, 0.5f))},
                             {"size", NodeOf(Vec2(width, 0))}});
    return content;
}

Piece HeartBar(const Node& form, Vec2 anchor, Vec2 middle, Vec2 size) {
    const std::string color = HexOf(Theme::Get().heart);
    Piece bar(form[1].AsString());
    bar.Hang(anchor, middle, size)
        .With("Panel", {{"look", "Bar"}, {"value", form[0]}, {"color", color}, {"isTouchTarget", false}});
    return bar;
}

void AddCounters(Piece& parent, const WindowFile& window, Vec2 rightEnd) {
    const std::vector<Node>& counters = window.file["counters"].Items();
    if (counters.empty()) return;
    Piece row("Counters");
    row.Hang(Vec2(1), rightEnd - Vec2(250, 0), {500, 56})
        .With("Group", {{"direction", "Row"},
                        {"spacing", NodeOf(Vec2(22, 0))},
                        {"alignment", NodeOf(Vec2(1, 0.5f))},
                        {"fitsWidth", true},
                        {"isReversed", true}})
        .With("CounterRow");
    for (const Node& form : counters) {
        Piece counter(WindowFile::NameIn(form));
        counter.Hang(Vec2(0), Vec2(0), {100, parts::COUNTER_HEIGHT})
            .With("Counter", {{"picture", form[0].AsString()}, {"text", form[1].AsString()}, {"hasPlus", true}});
        row.Add(counter);
    }
    parent.Add(row);
}

void AddTabs(Piece& parent, const WindowFile& window, float x, float width) {
    const std::vector<Node>& tabs = window.file["tabs"].Items();
    for (size_t i = 0; i < tabs.size(); ++i) {
        const bool isOpen = int(i) == int(window.file["tab"].AsInt());
        Piece tab(WindowFile::NameIn(tabs[i]));
        // Both stand on the edge; the open one is taller, which Tab sees to.
        tab.Hang({0, 1}, {x + (width - 6) / 2 + float(i) * width, 31}, {width - 6, 62})
            .With("Tab", {{"picture", tabs[i][0].AsString()}, {"isOpen", isOpen}});
        parent.Add(tab);
    }
}

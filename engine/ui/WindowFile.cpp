#include "engine/ui/WindowFile.h"

#include <cctype>
#include <map>

#include "engine/content/Content.h"
#include "engine/scene/SceneBuilder.h"
#include "engine/ui/Parts.h"

namespace engine {

namespace {

std::map<std::string, WindowFile::Form>& Kinds() {
    static std::map<std::string, WindowFile::Form> kinds;
    return kinds;
}

bool HasWords(const std::string& text) {
    int letters = 0;
    for (const char c : text) letters += std::isalpha(static_cast<unsigned char>(c)) || (c & 0x80) ? 1 : 0;
    return letters > 1;
}

}  // namespace

bool WindowFile::Build(const std::string& name, Node& out) {
    Node file;
    const std::string path = "ui/windows/" + name + ".window";
    if (!Content::Exists(path) || !Content::Read(path, file)) return false;
    const std::string& kind = file["kind"].AsString();
    if (const auto found = Kinds().find(kind); found != Kinds().end()) {
        out = found->second(WindowFile(file, name)).node;
        return true;
    }
    std::string known;
    for (const auto& [other, form] : Kinds()) known += (known.empty() ? "" : ", ") + other;
    Content::Report(path, file["kind"].line, "no kind of window '" + kind + "'; known: " + known);
    return false;
}

void WindowFile::AddKind(const std::string& kind, Form form) { Kinds()[kind] = form; }

const std::string& WindowFile::NameIn(const Node& form) {
    return form.IsList() && form.Size() > 0 ? form[form.Size() - 1].AsString() : form.AsString();
}

void WindowFile::Translate(Piece& piece, const std::string& element, const std::string& text) const {
    if (HasWords(text)) piece.With("TranslatedText", {{"term", name + "/" + element}, {"text", text}});
}

Piece WindowFile::Root(bool isFullScreen) const {
    Piece root(file["id"].AsString(name));
    root.Fill();
    if (isFullScreen)
        root.With("Opacity").With("WindowMotion", {{"isFullScreen", true}});
    else
        root.With("Panel", {{"look", "Shade"}}).With("WindowMotion");
    return root;
}

Piece WindowFile::Text(const char* key, float size, const char* align) const {
    const Node& form = file[key];
    const std::string text = form.IsList() ? form[0].AsString() : form.AsString();
    std::string element = form.IsList() ? NameIn(form) : key;
    element[0] = form.IsList() ? element[0] : char(std::toupper(element[0]));
    Piece piece(element);
    piece.With("Label", {{"text", text}, {"size", size}, {"align", align}});
    Translate(piece, element, text);
    return piece;
}

Piece WindowFile::Title() const {
    const Theme& theme = Theme::Get();
    const Node& form = file["title"];
    const std::string text = form.IsList() ? form[0].AsString() : form.AsString();
    const std::string element = form.IsList() ? NameIn(form) : "Title";
    Piece title(element);
    title.Hang({0.5f, 1}, Vec2(0), {240, 64})
        .With("Panel", {{"look", "Title"}})
        .With("Label", {{"text", text}, {"size", 34}, {"color", HexOf(theme.white)}, {"outline", 2.5}, {"outlineColor", HexOf(theme.titleLip)}, {"isOneLine", true}})
        .With("SizeFitter", {{"fitsWidth", true}, {"fitsHeight", false}});
    Translate(title, element, text);
    return title;
}

Piece WindowFile::Button(const Node& form, float height) const {
    const std::string kind = form[0].AsString(), text = form[1].AsString();
    if (!form.IsList() || form.Size() != 4) Content::Report("ui/windows/" + name + ".window", form.line, "a button is [kind, text, picture, name]");
    std::string kindName = kind.empty() ? "Plain" : kind;
    kindName[0] = char(std::toupper(kindName[0]));
    Piece button(NameIn(form));
    button.Hang(Vec2(0.5f), Vec2(0), {200, height}).With("Button", {{"kind", kindName}, {"text", text}, {"picture", form[2].AsString()}});
    Translate(button, NameIn(form), text);
    return button;
}

Piece WindowFile::CloseButton() const {
    Piece close("Close");
    close.Hang(Vec2(1), {-12, -12}, {60, 60}).With("Button", {{"shape", "Round"}, {"kind", "Close"}, {"picture", "sign_cross"}});
    return close;
}

Piece WindowFile::BackButton() const {
    Piece back("Close");
    back.Hang({0, 1}, {56, -56}, {60, 60}).With("Button", {{"shape", "Round"}, {"kind", "Plain"}, {"picture", "sign_back"}});
    return back;
}

Piece WindowFile::Picture(const Node& form, float size, float edge) const {
    Piece picture(form.IsList() ? NameIn(form) : "Picture");
    const std::string model = form.IsList() ? form[0].AsString() : form.AsString();
    picture.Hang(Vec2(0.5f), Vec2(0), Vec2(size)).With("Image", {{"picture", model}, {"edge", edge}, {"isTouchTarget", false}});
    return picture;
}

void WindowFile::AddCounters(Piece& parent, Vec2 rightEnd) const {
    const std::vector<Node>& counters = file["counters"].Items();
    if (counters.empty()) return;
    Piece row("Counters");
    row.Hang(Vec2(1), rightEnd - Vec2(250, 0), {500, 56})
        .With("Group", {{"direction", "Row"}, {"spacing", NodeOf(Vec2(22, 0))}, {"alignment", NodeOf(Vec2(1, 0.5f))}, {"fitsWidth", true}, {"isReversed", true}})
        .With("CounterRow");
    for (const Node& form : counters) {
        Piece counter(NameIn(form));
        counter.Hang(Vec2(0), Vec2(0), {100, parts::COUNTER_HEIGHT})
            .With("Counter", {{"picture", form[0].AsString()}, {"text", form[1].AsString()}, {"hasPlus", true}});
        row.Add(counter);
    }
    parent.Add(row);
}

void WindowFile::AddTabs(Piece& parent, float x, float width) const {
    const std::vector<Node>& tabs = file["tabs"].Items();
    for (size_t i = 0; i < tabs.size(); ++i) {
        const bool isOpen = int(i) == int(file["tab"].AsInt());
        Piece tab(NameIn(tabs[i]));
        // Both stand on the edge; the open one is taller, which Tab sees to.
        tab.Hang({0, 1}, {x + (width - 6) / 2 + float(i) * width, 31}, {width - 6, 62})
            .With("Tab", {{"picture", tabs[i][0].AsString()}, {"isOpen", isOpen}});
        parent.Add(tab);
    }
}

namespace {

void ExpandWindow(const Node& entry, const std::string& file, std::vector<Node>& entities) {
    Node window;
    const std::string name = entry["name"].AsString();
    if (WindowFile::Build(name, window))
        entities.push_back(std::move(window));
    else
        Content::Report(file, entry.line, "no window '" + name + "' in content/ui/windows");
}

void CheckWindows() {
    for (const std::string& path : Content::Files(".window", "ui/windows")) {
        const size_t slash = path.rfind('/') + 1;
        Templates::Load("Window:" + path.substr(slash, path.size() - slash - 7));
    }
}

}  // namespace

SCENE_EXPANDER("Window", ExpandWindow)
CONTENT_VALIDATOR("windows", CheckWindows)

}  // namespace engine

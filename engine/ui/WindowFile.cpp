#include "engine/ui/WindowFile.h"

#include <cctype>
#include <map>

#include "engine/content/Content.h"
#include "engine/scene/SceneBuilder.h"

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

Piece WindowFile::Picture(const Node& form, float size, float edge) const {
    Piece picture(form.IsList() ? NameIn(form) : "Picture");
    const std::string model = form.IsList() ? form[0].AsString() : form.AsString();
    picture.Hang(Vec2(0.5f), Vec2(0), Vec2(size))
        .With("Image", {{"picture", model}, {"edge", edge}, {"isTouchTarget", false}});
    return picture;
}

std::string WindowFile::TemplateName(const std::string& path) {
    const size_t name = path.rfind('/') + 1;
    return "Window:" + path.substr(name, path.rfind('.') - name);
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
    for (const std::string& path : Content::Files(".window", "ui/windows"))
        Templates::Load(WindowFile::TemplateName(path));
}

}  // namespace

SCENE_EXPANDER("Window", ExpandWindow)
CONTENT_VALIDATOR("windows", CheckWindows)

}  // namespace engine

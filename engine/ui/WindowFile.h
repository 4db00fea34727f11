#pragma once
#include <string>

#include "engine/ui/Piece.h"

namespace engine {

/// A window is content: content/ui/windows/NAME.window says what it contains, and its kind (WINDOW_KIND) gives it its
/// form. Scenes place it like any template, with the components that bring it to life on its root:
///
///   { "template": "Window:GuitarMenu", "active": false, "components": [ { "type": "GuitarMenu" } ] }
///
/// Each named thing in the file becomes an entity of that name. The forms are told in content/ui/windows/README.md.
class WindowFile {
public:
    /// The window as a scene would write it. False when there is no such file; other faults are reported.
    static bool Build(const std::string& name, Node& out);
    /// Under which such a file is loaded as a template.
    static std::string TemplateName(const std::string& path);

    WindowFile(const Node& file, std::string name) : file(file), name(std::move(name)) {}

    /// `form` makes the whole window, its root first.
    using Form = Piece (*)(const WindowFile&);
    static void AddKind(const std::string& kind, Form form);

    // ---- helpers for all kinds of windows ----
    /// A text; with a name, so that code can change it. Written as "plain" or ["text", "name"].
    Piece Text(const char* key, float size, const char* align = "Center") const;
    Piece Picture(const Node& form, float size, float edge = 0) const;
    /// Makes the element show the text in the player's language.
    void Translate(Piece& piece, const std::string& element, const std::string& text) const;
    /// Of a form such as ["text", "name"] or [kind, text, picture, name]: the name is always the last entry.
    static const std::string& NameIn(const Node& form);

    const Node& file;
    std::string name;
};
#define WINDOW_KIND(kind, form)                                                 \
    [[maybe_unused]] static const bool REGISTER_JOIN(windowKind, __COUNTER__) = \
        (::engine::WindowFile::AddKind(kind, form), true);

}  // namespace engine

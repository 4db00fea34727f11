// Checks the names of pictures in content. A misspelt one leaves a bubble or button empty, which would only be noticed
// on the screen.
#include "engine/Prelude.h"
#include "engine/render/Photo.h"
#include "engine/scene/SceneBuilder.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/WindowFile.h"

namespace {

bool NamesPicture(const std::string& key) {
    for (const char* word : {"icon", "Icon", "picture", "image", "sprites", "sign"})
        if (key.ends_with(word)) return true;
    return false;
}

bool IsPicture(const std::string& name) {
    return name.starts_with("camera_") || SignOf(name.c_str(), int(name.size())) || PosePhoto(name);
}

void CheckPicture(const std::string& file, const Node& written) {
    const std::string& name = written.AsString();
    // A name with dots or slashes is a reference to a part of the scene, not a picture.
    if (name.empty() || name[0] == '.' || Contains(name, '/') || IsPicture(name)) return;
    std::vector<std::string> known = RecipeNames();
    for (std::string& model : known)
        if (model.starts_with("icon_")) model.erase(0, 5);
    for (const std::string& coat : Palette::Get().SetNames())
        for (const char* pose : {"face_", "pet_", "blink_"}) known.push_back(pose + coat);
    Content::Report(file, written.line, "no picture '" + name + "'" + DidYouMean(name, known));
}

void CheckPictures(const std::string& file, const Node& node) {
    for (const Node& item : node.Items()) CheckPictures(file, item);
    if (node["type"].AsString() == "CameraView") return;  // the camera's "picture" is the one that it draws
    for (const auto& [key, value] : node.Entries()) {
        CheckPictures(file, value);
        if (!NamesPicture(key)) continue;
        CheckPicture(file, value);
        for (const Node& one : value.Items()) CheckPicture(file, one);
    }
}

CONTENT_VALIDATOR("pictures", [] {
    for (const char* ending : {".scene", ".template", ".asset"})
        for (const std::string& file : Content::Files(ending)) {
            Node root;
            if (Content::Read(file, root)) CheckPictures(file, root);
        }
    for (const std::string& file : Content::Files(".window", "ui/windows")) {
        Node window;
        if (ReadTemplate(WindowFile::TemplateName(file), window)) CheckPictures(file, window);
    }
})

}  // namespace

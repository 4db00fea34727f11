#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/render/Photo.h"
#include "engine/render/Renderer.h"

namespace engine {

/// A picture on the graphics card that the interface can show. Rows run from top to bottom.
struct StoredPicture {
    unsigned texture = 0;  // 0: not there yet
    unsigned white = 0;    // the same shape in plain white, for a sticker's edge
    int width = 0, height = 0;
};

/// The pictures that the interface shows: photographs of models, each taken when it is first asked for, and the live
/// pictures of cameras.
class PictureStore {
public:
    /// Needs a Window. The store is destroyed together with it.
    static PictureStore& Get();
    ~PictureStore();

    /// `name` is a model ("bowl"; of "icon_heart" also "heart"), a model with a variant ("door:bath"),
    /// what a poser knows ("face_milk"; see Photo.h), or "camera_" + the picture of a CameraView. Empty for unknown
    /// names, and for photographs that are not taken yet.
    const StoredPicture& Find(std::string_view name);
    /// A few photographs are taken each frame, so that a window full of them opens without a hitch;
    /// for a screenshot all at once.
    void BeginFrame(bool isForScreenshot);
    /// Whether the picture was asked for since the last call, or all are wanted for a screenshot. Cameras draw only
    /// pictures that are asked for.
    bool TakeAsked(std::string_view name);

    /// Frees the pictures that were not asked for in this frame or the last. They are taken again when they are next
    /// asked for.
    static void DropUnused();

    /// The framebuffer of the picture with that name, for cameras and others that draw into it. The first call makes
    /// it, empty.
    ShotTarget Target(const std::string& name, int width, int height);

private:
    struct Entry {
        StoredPicture picture;
        unsigned framebuffer = 0;
        std::optional<Photo> photo;  // still to be taken
        bool isAsked = false;
        // Nobody has asked for the picture for some frames, so it may still show another pet. It is not shown until the
        // camera has drawn it again.
        bool isOld = false;
        int64_t lastAsked = 0;  // frame
    };
    static void Delete(Entry& entry);
    void Take(Entry& entry);
    bool takesAll = true;
    int photosLeft = 2;
    std::map<std::string, Entry, std::less<>> entries;
};

}  // namespace engine

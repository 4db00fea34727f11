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

/// Photographs of the models, each taken once, when somebody first asks for it; and what cameras draw into pictures.
class PictureStore {
public:
    /// Needs a Window, and is gone with it.
    static PictureStore& Get();
    ~PictureStore();

    /// `name` is a model ("bowl"; of "icon_heart" also "heart"), a model with a variant ("door:bath"),
    /// what a poser knows ("face_milk"; see Photo.h), or "camera_" + the picture of a CameraView. Empty for unknown
    /// names, and for photographs that are not taken yet.
    const StoredPicture& Find(std::string_view name);
    /// A few photographs are taken each frame, so that a window full of them opens without a hitch;
    /// for a screenshot all at once.
    void BeginFrame(bool isForScreenshot);
    /// Whether somebody has asked for that picture since the last call, or may do so now because of a screenshot: what
    /// nobody looks at is not drawn.
    bool TakeAsked(std::string_view name);

    /// Forgets what nobody has looked at in this frame or the last. Whoever asks for it again gets it a little later.
    static void DropUnused();

    /// Where the picture of that name is drawn, by a camera or by others; made at the first call, and empty.
    ShotTarget Target(const std::string& name, int width, int height);

private:
    struct Entry {
        StoredPicture picture;
        unsigned framebuffer = 0;
        std::optional<Photo> photo;  // still to be taken
        bool isAsked = false;
        bool isOld = false;     // a camera drew it for whoever looked before: perhaps another pet is there by now
        int64_t lastAsked = 0;  // frame
    };
    static void Delete(Entry& entry);
    void Take(Entry& entry);
    bool takesAll = true;
    int photosLeft = 2;
    std::map<std::string, Entry, std::less<>> entries;
};

}  // namespace engine

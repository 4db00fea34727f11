#include "engine/render/PictureStore.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/render/Texture.h"

namespace engine {

namespace {

constexpr int PHOTO_SIZE = 256;
std::unique_ptr<PictureStore> thePictures;

unsigned CreateFramebuffer(unsigned texture) {
    GLuint framebuffer = 0;
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    return framebuffer;
}

/// Prepares a photograph for the interface, which multiplies colours by alpha itself. So this divides them by alpha,
/// and spreads them beyond the edge, which would turn dark when the picture is shown smaller.
void CutOut(std::vector<uint8_t>& pixels) {
    constexpr int REACH = 8;
    std::vector<int> rim, next;
    std::vector<char> isColored(pixels.size() / 4);
    for (int i = 0; i < int(isColored.size()); ++i) {
        uint8_t* pixel = &pixels[size_t(i) * 4];
        if (!pixel[3]) continue;
        for (int k = 0; k < 3; ++k) pixel[k] = uint8_t(std::min(pixel[k] * 255 / pixel[3], 255));
        isColored[size_t(i)] = 1;
        rim.push_back(i);
    }
    for (int step = 0; step < REACH; ++step, rim.swap(next)) {
        next.clear();
        for (const int i : rim)
            for (const int beside : {i - 1, i + 1, i - PHOTO_SIZE, i + PHOTO_SIZE}) {
                if (beside < 0 || beside >= int(isColored.size()) || isColored[size_t(beside)]) continue;
                std::copy_n(&pixels[size_t(i) * 4], 3, &pixels[size_t(beside) * 4]);
                isColored[size_t(beside)] = 1;
                next.push_back(beside);
            }
    }
}

}  // namespace

PictureStore& PictureStore::Get() {
    if (!thePictures) {
        thePictures = std::make_unique<PictureStore>();
        Window::Current()->AtClosing([] { thePictures.reset(); });
    }
    return *thePictures;
}

PictureStore::~PictureStore() {
    for (auto& [name, entry] : entries) Delete(entry);
}

void PictureStore::Delete(Entry& entry) {
    DeleteTexture(entry.picture.texture);
    DeleteTexture(entry.picture.white);
    glDeleteFramebuffers(1, &entry.framebuffer);
}

void PictureStore::DropUnused() {
    if (!thePictures) return;
    auto& entries = thePictures->entries;
    for (auto one = entries.begin(); one != entries.end();) {
        const bool isUnused = one->second.lastAsked < Time::FrameCount() - 1;
        if (isUnused) Delete(one->second);
        one = isUnused ? entries.erase(one) : std::next(one);
    }
}

const StoredPicture& PictureStore::Find(std::string_view name) {
    static const StoredPicture none;
    if (name.empty()) return none;
    auto found = entries.find(name);
    if (found == entries.end()) {
        found = entries.emplace(std::string(name), Entry()).first;
        ++Renderer::counts.firstSeen;
        if (!name.starts_with("camera_") && !name.starts_with("sprite_")) {
            found->second.photo = PosePhoto(name);
            if (!found->second.photo)
                Log::Error("[Render] no model for picture '" + found->first + "', it stays empty");
        }
    }
    Entry& entry = found->second;
    entry.isOld = entry.isOld || (entry.framebuffer && entry.lastAsked < Time::FrameCount() - 1);
    entry.isAsked = true;
    entry.lastAsked = Time::FrameCount();
    if (entry.photo && photosLeft > 0 && (takesAll || Renderer::Get().IsReady(entry.photo->figure))) {
        if (!takesAll) --photosLeft;
        Take(entry);
    }
    return entry.isOld ? none : entry.picture;
}

bool PictureStore::TakeAsked(std::string_view name) {
    const auto found = entries.find(name);
    return (found != entries.end() && std::exchange(found->second.isAsked, false)) || takesAll;
}

void PictureStore::BeginFrame(bool isForScreenshot) {
    takesAll = isForScreenshot;
    photosLeft = 2;
}

void PictureStore::Take(Entry& entry) {
    GLint previous = 0, view[4];
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &previous);
    glGetIntegerv(GL_VIEWPORT, view);
    const unsigned drawn = CreateTexture(Texel::Color, PHOTO_SIZE, PHOTO_SIZE);
    const unsigned framebuffer = CreateFramebuffer(drawn);
    const Figure* const figure = &entry.photo->figure;
    Renderer::Get().Draw({&figure, 1}, entry.photo->shot, {framebuffer, PHOTO_SIZE, PHOTO_SIZE, true});
    entry.photo.reset();

    std::vector<uint8_t> pixels(PHOTO_SIZE * PHOTO_SIZE * 4);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glReadPixels(0, 0, PHOTO_SIZE, PHOTO_SIZE, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    std::vector<uint8_t> white(pixels.size(), 255);
    for (size_t i = 3; i < pixels.size(); i += 4) white[i] = pixels[i];
    CutOut(pixels);
    glDeleteFramebuffers(1, &framebuffer);
    DeleteTexture(drawn);
    entry.picture = {CreateTexture(Texel::Color, PHOTO_SIZE, PHOTO_SIZE, pixels.data()),
                     CreateTexture(Texel::Color, PHOTO_SIZE, PHOTO_SIZE, white.data()), PHOTO_SIZE, PHOTO_SIZE};
    for (const unsigned texture : {entry.picture.texture, entry.picture.white}) {
        glBindTexture(GL_TEXTURE_2D,
                      texture);  // smaller copies (mipmaps), because most pictures are shown much smaller
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
        glGenerateMipmap(GL_TEXTURE_2D);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(previous));
    glViewport(view[0], view[1], view[2], view[3]);
}

ShotTarget PictureStore::Target(const std::string& name, int width, int height) {
    Entry& entry = entries[name];
    entry.lastAsked = Time::FrameCount();
    entry.isOld = false;
    if (entry.picture.width != width || entry.picture.height != height) {
        DeleteTexture(entry.picture.texture);
        glDeleteFramebuffers(1, &entry.framebuffer);
        entry.picture = {CreateTexture(Texel::Color, width, height), 0, width, height};
        entry.framebuffer = CreateFramebuffer(entry.picture.texture);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, entry.framebuffer);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    return {entry.framebuffer, width, height, true};
}

}  // namespace engine

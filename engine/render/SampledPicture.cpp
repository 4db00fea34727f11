#include "engine/render/SampledPicture.h"

#include <epoxy/gl.h>

namespace engine {

void SampledPicture::Create(int newWidth, int newHeight, int newSamples) {
    if (!framebuffer) {
        glGenFramebuffers(1, &framebuffer);
        glGenRenderbuffers(1, &color);
        glGenRenderbuffers(1, &depth);
    }
    width = newWidth, height = newHeight, samples = newSamples, drawnFrom = 0;
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glBindRenderbuffer(GL_RENDERBUFFER, color);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, color);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth);
    glDeleteFramebuffers(1, &plainFramebuffer);
    glDeleteRenderbuffers(1, &plainColor);
    plainFramebuffer = plainColor = 0;
}

void SampledPicture::Delete() const {
    for (const GLuint each : {framebuffer, plainFramebuffer}) glDeleteFramebuffers(1, &each);
    for (const GLuint each : {color, depth, plainColor}) glDeleteRenderbuffers(1, &each);
}

void SampledPicture::Bind() const {
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(0, 0, width, height);
}

void SampledPicture::Show(const ShotTarget& target) {
    const bool isScaled = width != target.width || height != target.height;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    if (isScaled && samples > 0) {
        if (!plainFramebuffer) {
            glGenFramebuffers(1, &plainFramebuffer);
            glGenRenderbuffers(1, &plainColor);
            glBindFramebuffer(GL_DRAW_FRAMEBUFFER, plainFramebuffer);
            glBindRenderbuffer(GL_RENDERBUFFER, plainColor);
            glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, width, height);
            glFramebufferRenderbuffer(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, plainColor);
        }
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, plainFramebuffer);
        glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, plainFramebuffer);
    }
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target.framebuffer);
    glBlitFramebuffer(0, 0, width, height, 0, 0, target.width, target.height, GL_COLOR_BUFFER_BIT,
                      isScaled ? GL_LINEAR : GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
}

}  // namespace engine

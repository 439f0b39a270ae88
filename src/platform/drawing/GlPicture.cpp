#define GL_GLEXT_PROTOTYPES
#include "platform/drawing/GlPicture.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GL/gl.h>
#include <GL/glext.h>

#include <algorithm>

namespace plat {

namespace {

// The one context of the app. It belongs to no window, so it needs no display.
class GlContext
{
public:
    static const GlContext &instance()
    {
        static const GlContext context;
        return context;
    }
    bool enter() const { return m_context && eglMakeCurrent(m_display, EGL_NO_SURFACE, EGL_NO_SURFACE, m_context); }
    void leave() const { eglMakeCurrent(m_display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT); }

private:
    GlContext()
    {
        for (const EGLenum platform : {EGL_PLATFORM_SURFACELESS_MESA, EGL_PLATFORM_DEVICE_EXT}) {
            m_display = eglGetPlatformDisplay(platform, EGL_DEFAULT_DISPLAY, nullptr);
            if (m_display && eglInitialize(m_display, nullptr, nullptr) && eglBindAPI(EGL_OPENGL_API) && create())
                return;
        }
        qWarning("There is no OpenGL to draw with");
    }
    bool create()
    {
        const EGLint wanted[] = {EGL_SURFACE_TYPE, 0, EGL_RENDERABLE_TYPE, EGL_OPENGL_BIT, EGL_NONE};
        EGLConfig config = nullptr;
        EGLint count = 0;
        if (eglChooseConfig(m_display, wanted, &config, 1, &count) && count)
            m_context = eglCreateContext(m_display, config, EGL_NO_CONTEXT, nullptr);
        return m_context;
    }

    EGLDisplay m_display = EGL_NO_DISPLAY;
    EGLContext m_context = EGL_NO_CONTEXT;
};

// Colours and, while something is drawn, depths of a picture. With several samples a pixel, edges are smooth.
class GlBuffer
{
public:
    GlBuffer(QSize size, int samples, bool hasDepth)
    {
        glGenFramebuffers(1, &m_nFrame);
        glBindFramebuffer(GL_FRAMEBUFFER, m_nFrame);
        attach(0, GL_COLOR_ATTACHMENT0, GL_RGBA8, size, samples);
        if (hasDepth)
            attach(1, GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24, size, samples);
    }
    ~GlBuffer()
    {
        glDeleteFramebuffers(1, &m_nFrame);
        glDeleteRenderbuffers(2, m_nParts);
    }
    Q_DISABLE_COPY(GlBuffer)
    void bind(GLenum target) const { glBindFramebuffer(target, m_nFrame); }

private:
    void attach(int part, GLenum place, GLenum format, QSize size, int samples)
    {
        glGenRenderbuffers(1, &m_nParts[part]);
        glBindRenderbuffer(GL_RENDERBUFFER, m_nParts[part]);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, size.width(), size.height());
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, m_nParts[part]);
    }

    GLuint m_nFrame = 0, m_nParts[2] = {};
};

int limit(GLenum name)
{
    GLint value = 0;
    glGetIntegerv(name, &value);
    return value;
}

void resetMatrices()
{
    for (const GLenum matrix : {GL_PROJECTION, GL_TEXTURE, GL_MODELVIEW}) {
        glMatrixMode(matrix);
        glLoadIdentity();
    }
}

QImage drawnInside(QSize size, const std::function<void()> &draw)
{
    if (std::max(size.width(), size.height()) > limit(GL_MAX_RENDERBUFFER_SIZE))
        return {};
    const GlBuffer drawn(size, std::min(4, limit(GL_MAX_SAMPLES)), true);
    if (const GLenum status = glCheckFramebufferStatus(GL_FRAMEBUFFER); status != GL_FRAMEBUFFER_COMPLETE) {
        qWarning("Failed to make complete framebuffer object %x", status);
        return {};
    }
    glPushAttrib(GL_ALL_ATTRIB_BITS);
    glPushClientAttrib(GL_CLIENT_ALL_ATTRIB_BITS);
    resetMatrices();
    glViewport(0, 0, size.width(), size.height());
    glScissor(0, 0, size.width(), size.height());
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    draw();
    glPopClientAttrib();
    glPopAttrib();

    const GlBuffer plain(size, 0, false);
    drawn.bind(GL_READ_FRAMEBUFFER);
    plain.bind(GL_DRAW_FRAMEBUFFER);
    glBlitFramebuffer(0, 0, size.width(), size.height(), 0, 0, size.width(), size.height(), GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
    plain.bind(GL_READ_FRAMEBUFFER);
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    glReadPixels(0, 0, size.width(), size.height(), GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, image.bits());
    return std::move(image).mirrored();
}

} // namespace

QImage glPicture(QSize pixels, const std::function<void()> &draw)
{
    const GlContext &context = GlContext::instance();
    if (pixels.isEmpty() || !context.enter())
        return {};
    const QImage image = drawnInside(pixels, draw);
    context.leave();
    return image;
}

} // namespace plat

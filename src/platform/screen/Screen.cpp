#include "platform/screen/Screen.h"

#include "platform/controls/TextBox.h"
#include "platform/core/AppEvents.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/core/Turn.h"
#include "platform/screen/Window.h"
#include "platform/touch/Touches.h"
#include "platform/view/Frame.h"
#include "platform/view/HostView.h"
#include "platform/view/Renderer.h"
#include "platform/view/ViewData.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QPainter>
#include <QThread>

namespace plat {

namespace {

bool g_isClosed = false;

QWidget *editorIn(const View &view)
{
    if (const auto *host = dynamic_cast<const HostView *>(&view))
        return host->widget();
    for (const View *inner : view.views())
        if (QWidget *editor = editorIn(*inner))
            return editor;
    return nullptr;
}

void pressKey(int key, Qt::KeyboardModifiers with, const QString &text)
{
    const TextBox *box = TextBox::focused();
    QWidget *editor = box ? editorIn(*box) : HostView::keyReceiver();
    if (!editor)
        return;
    if (!box && text.size() > 1) { // an emoji: web pages take it from an input method only
        QInputMethodEvent commit;
        commit.setCommitString(text);
        QCoreApplication::sendEvent(editor, &commit);
        return;
    }
    QKeyEvent press(QEvent::KeyPress, key, with, text);
    QCoreApplication::sendEvent(editor, &press);
}

// Keeps the guarded views out of a picture, for as long as it lives.
class Veil
{
public:
    explicit Veil(const View &shown)
    {
        cover(const_cast<View &>(shown));
        dropPictures();
    }
    ~Veil()
    {
        for (View *view : m_covered)
            view->data().hidden = false;
        dropPictures();
    }
    Q_DISABLE_COPY(Veil)

private:
    bool cover(View &view)
    {
        if (view.isHidden())
            return false;
        bool isInside = false;
        for (View *inner : view.views())
            isInside |= cover(*inner);
        if (view.data().guarded) {
            view.data().hidden = true;
            m_covered.push_back(&view);
        } else if (isInside) {
            m_around.push_back(&view);
        }
        return isInside || view.data().guarded;
    }
    // Pictures that were painted for the screen show what others must not, and the other way round.
    void dropPictures()
    {
        for (View *view : m_around)
            view->data().picture = view->data().shadow = {};
    }

    std::vector<View *> m_covered, m_around;
};

bool isGuarded(const View *view)
{
    return view && (view->data().guarded || isGuarded(view->parentView()));
}

} // namespace

View &Screen::root()
{
    static View *root = nullptr; // outlives the static objects that hold views
    if (!root) {
        root = new View(QRectF({0, 0}, Device::current().shownScreen()));
        root->setBackground(Qt::white);
    }
    return *root;
}

void Screen::open()
{
    Window::open();
}

void Screen::close()
{
    if (std::exchange(g_isClosed, true))
        return;
    {
        const Turn turn;
        AppEvents::send("appEnds");
    }
    if (QThread::currentThread()->loopLevel() > 0) // without a loop this would end the next one that begins
        QCoreApplication::exit(0);
}

void Screen::setTitle(const QString &text)
{
    if (Window *window = Window::current())
        window->setWindowTitle(text.isEmpty() ? QCoreApplication::applicationName() : text);
}

bool Screen::isClosed()
{
    return g_isClosed;
}

void Screen::press(QPointF at, int id)
{
    Touches::press(at, id);
}

void Screen::move(QPointF at, int id)
{
    Touches::move(at, id);
}

void Screen::release(int id)
{
    Touches::release(id);
}

void Screen::cancel()
{
    Touches::cancel();
}

void Screen::type(const QString &text)
{
    for (const char32_t letter : text.toUcs4()) { // an emoji is one key
        pressKey(letter == U'\n'   ? Qt::Key_Return
                 : letter == U'\t' ? Qt::Key_Tab
                 : letter == U'\b' ? Qt::Key_Backspace
                                   : 0,
                 Qt::NoModifier, QString::fromUcs4(&letter, 1));
        Clock::step(0);
    }
}

void Screen::selectAll()
{
    pressKey(Qt::Key_A, Qt::ControlModifier, {});
}

void Screen::update()
{
    if (Turn::isUnderWay())
        Frame::run();
    else
        const Turn turn; // the end of a turn is a frame
}

QImage Screen::picture(const View *view, const QRectF &area)
{
    update();
    const View &shown = view ? *view : root();
    Frame::runInside(const_cast<View &>(shown));
    const QRectF part = area.isEmpty() ? shown.shown().bounds : area;
    const double scale = Device::current().scale;
    QImage image((part.size() * scale).toSize().expandedTo({1, 1}), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(scale);
    image.fill(Qt::transparent);
    if (isGuarded(&shown))
        return image;
    const Veil veil(shown);
    QPainter painter(&image);
    painter.translate(-part.topLeft());
    Renderer(painter, QRegion(QRectF({0, 0}, part.size()).toAlignedRect())).drawContent(shown, part);
    return image;
}

} // namespace plat

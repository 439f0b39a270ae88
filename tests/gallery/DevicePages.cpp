/*
 * Fills the gallery's pages for a web view, film, printed codes, the camera, contacts and OpenGL.
 * devicePages() pairs each title with a function that gets an empty view and adds its controls to
 * it. A Column hands out the places from top to bottom, except on the web page, which takes the
 * whole room. Answers from the camera and the contacts come through callbacks that hold their
 * target in a QPointer, so an answer for a deleted view is dropped.
 */
#include "gallery/Page.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/controls/VideoView.h"
#include "platform/controls/WebView.h"
#include "platform/drawing/Codes.h"
#include "platform/drawing/GlPicture.h"
#include "platform/services/CameraScreen.h"
#include "platform/services/Cameras.h"
#include "platform/services/Contacts.h"

#include <GL/glu.h>

namespace {

void webPage(plat::View &room)
{
    plat::WebView *page = plat::WebView::make(room.bounds());
    if (!page) {
        room.add<plat::Label>(room.bounds(), "There is no web engine")->setAlign(Qt::AlignCenter);
        return;
    }
    room.insert(page);
    page->openText("<body style='font: 17px sans-serif; margin: 20px'><h1>웹 페이지</h1>"
                   "<p>A page that scrolls, with a <a href='tel:123'>link</a> and a field.</p>"
                   "<input style='font-size: 17px; width: 100%' value='text'><p>" +
                   QString("The quick brown fox jumps over the lazy dog. ").repeated(60));
}

void film(plat::View &room)
{
    Column column(room);
    room.add<plat::VideoView>(column.next("With buttons", 220), true)->open(QUrl::fromLocalFile(FILM));
    auto *plain = room.add<plat::VideoView>(column.next("Without, in a loop", 220), false);
    plain->open(QUrl::fromLocalFile(FILM));
    // This makes the loop: each end starts the film again. The handler belongs to the view it
    // captures, so the raw pointer is enough.
    plain->onEnd = [plain] { plain->play(); };
    plain->play();
}

void codes(plat::View &room)
{
    Column column(room);
    const auto add = [&](const QString &kind, const QString &text, double height) {
        const QRectF place = column.next(kind + ": " + text, height);
        // Two pixels for each unit of the place, so 350 by 70 asks for a code of 700 by 140.
        const QSize pixels = (2 * place.size()).toSize();
        room.add<plat::ImageView>(place, plat::codeImage(text, kind, pixels))->setMode(plat::ImageView::Fit);
    };
    add("QRCode", "안녕하세요", 200);
    add("Code128", "veltra-1", 70);
    // The last digit is a check digit: 4+0+3+1+3+9 = 20, plus three times 0+6+8+3+3+3 = 69, makes
    // 89, and 1 is missing to 90. Other digits need their own.
    add("EAN-13", "4006381333931", 70);
    add("PDF417", "stacked lines", 90);
}

void camera(plat::View &room)
{
    Column column(room);
    auto *picture = room.add<plat::ImageView>(column.next("The last picture", 260));
    picture->setMode(plat::ImageView::Fit);
    picture->setBackground(Qt::black);
    const auto pick = [&](const QString &title, plat::Cameras::Source source) {
        // The outer lambda runs only inside this function and may use references. The handler runs
        // later, so it copies the pointer and the source.
        room.add<plat::Button>(column.next("", 44), title)->onTap = [=](plat::Button &) {
            plat::service<plat::Cameras>().pick(source, false, [picture = QPointer(picture)](const auto *taken) {
                if (taken && picture)
                    picture->setPicture(taken->image);
            });
        };
    };
    pick("Take a picture", plat::Cameras::Camera);
    pick("Choose from the library", plat::Cameras::Library);
    plat::Controller::top()->present(
        std::make_shared<plat::CameraScreen>([picture = QPointer(picture)](const auto &photo) {
            if (picture)
                picture->setPicture(photo);
        }),
        true);
}

void contacts(plat::View &room)
{
    Column column(room);
    auto *name = room.add<plat::Label>(column.next("The person that was chosen", 24), "nobody");
    // A value, so that the button's handler can keep a copy of it after this function has
    // returned.
    const auto pick = [name] {
        plat::service<plat::Contacts>().pick([name = QPointer(name)](const plat::Contacts::Person *person) {
            if (name && person)
                name->setText(person->name);
        });
    };
    room.add<plat::Button>(column.next("", 44), "Choose again")->onTap = [pick](plat::Button &) { pick(); };
    pick();
}

void drawCube()
{
    constexpr double corners[8][3] = {{-1, -1, -1}, {1, -1, -1}, {1, 1, -1}, {-1, 1, -1},
                                      {-1, -1, 1},  {1, -1, 1},  {1, 1, 1},  {-1, 1, 1}};
    // Each row goes around its side, as GL_QUADS needs. Corners 0 to 3 have z = -1, and adding 4
    // gives the same corner at z = 1. The winding differs between sides, so face culling would
    // drop some that should be seen.
    constexpr int sides[6][4] = {{0, 1, 2, 3}, {4, 5, 6, 7}, {0, 1, 5, 4}, {2, 3, 7, 6}, {1, 2, 6, 5}, {0, 3, 7, 4}};
    glMatrixMode(GL_PROJECTION);
    // Multiplied onto the matrix already there, as is gluLookAt below, so both must be the
    // identity at the start. The eye is about 6.6 from the centre and the corners 1.7, so the
    // range from 1 to 20 cuts nothing off.
    gluPerspective(40, 1, 1, 20);
    glMatrixMode(GL_MODELVIEW);
    gluLookAt(3, 3, 5, 0, 0, 0, 0, 1, 0);
    // The sides are drawn in the order of the table, not by distance. Without the depth test the
    // hidden side at x = -1, which comes last, would cover the nearer ones.
    glEnable(GL_DEPTH_TEST);
    glBegin(GL_QUADS);
    for (int side = 0; side < 6; ++side) {
        const QColor colour = QColor::fromHsv(60 * side, 150, 230);
        glColor3d(colour.redF(), colour.greenF(), colour.blueF());
        for (const int corner : sides[side])
            glVertex3dv(corners[corner]);
    }
    glEnd();
}

void openGl(plat::View &room)
{
    Column column(room);
    auto *picture = room.add<plat::ImageView>(column.next("glPicture(pixels, draw)", 300));
    picture->setMode(plat::ImageView::Fit);
    picture->setPicture(plat::glPicture({600, 600}, drawCube));
}

} // namespace

Group devicePages()
{
    return {"Device",
            {{"Web page", webPage},
             {"Film", film, 1.2},
             {"Codes", codes},
             {"Camera", camera},
             {"Contacts", contacts},
             {"OpenGL", openGl}}};
}

/*
 * Draws a picture in a stack of layers and lets scripts change it. drawItem() decides which layer
 * shows the picture: animated ones play in the moving layer, tiles of the level meter use the tile
 * layer, and others are painted by draw(), which also adds the border. getImage() keeps the
 * decoded picture until the record asks for another or setSource() drops it. Scripts reach the
 * record through the member table; a new picture comes from a file at once or from a download
 * later, and both end in setSource().
 */
#include "widgets/shape/DecorImage.h"

#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/graphics/ObjectImage.h"
#include "foundation/io/FileLib.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/VariantX.h"
#include "platform/controls/ImageView.h"
#include "platform/io/Bundle.h"
#include "widgets/shape/BigImageView.h"
#include "widgets/shape/DecorImgAttrib.h"
#include "widgets/shape/RecordPen.h"
#include "widgets/shape/ShapeView.h"

#include <QDir>
#include <QFileInfo>
#include <QPainter>

namespace {

enum ImageMember { Placement = 282, Unused = 284 };

// Scripts count display types, placements and rotations from these numbers.
constexpr int FirstDisplayType = 1097;
constexpr int FirstPlacement = 1110;
constexpr int FirstRotation = 1137;
// The index in this list is what scripts see: placement 16 has index 3, so it is 1110 + 3 = 1113.
// The order must therefore stay.
const QList<int> placements = {1, 2, 4, 16, 32, 64, 256, 512, 1024};

constexpr double clickDelay = 0.1; // seconds

// Signed overflow would be undefined, so the sum is made unsigned and wraps. A negative second
// number subtracts: plus(1100, -1097) is 3.
int plus(int number, int other) // files and scripts may give any number
{
    return int(unsigned(number) + unsigned(other));
}

} // namespace

// The control: four views of its own size, from back to front.
class DecorImage::Layers : public plat::View
{
public:
    void layout() override
    {
        for (View *layer : views())
            layer->setFrame(bounds());
    }

    // These views are added as the members are initialised, so the order of declaration is the
    // order from back to front.
    plat::ImageView *const moving = add<plat::ImageView>();
    plat::ImageView *const tile = add<plat::ImageView>();
    ShapeView *const still = add<ShapeView>(); // with the border
    plat::ImageView *const indicator = add<plat::ImageView>();
};

void DecorImage::initControl()
{
    m_drag.setEnabled(m_Enabledrag);
    auto *layers = makeControl<Layers>();
    if (!layers)
        return;
    // Gives the layers their size right away, without waiting for the next layout.
    layers->layout();
    layers->still->draw = [this, layers](QPainter &painter) { draw(painter, layers->still->bounds()); };
    layers->indicator->setMode(plat::ImageView::Fit);
    // setImage() may have been called before there was a control; its picture is kept and shown
    // now.
    layers->indicator->setPicture(m_indicator);
}

void DecorImage::closeAtom()
{
    // The callbacks of the downloads hold this object, so they go when the atom closes.
    m_downloads.clear();
}

void DecorImage::drawItem()
{
    Look::drawItem();
    auto *layers = control<Layers>();
    const auto *attrib = getAttrib<DecorImgAttrib>();
    if (!layers || !attrib || attrib->isHidden())
        return;
    const DecorPicture &picture = getImage(*attrib);
    const bool moves = picture.isAnimated();
    layers->moving->setHidden(!moves);
    if (!moves)
        layers->moving->stopPlaying();
    else if (layers->moving->picture().image.cacheKey() != picture.image().cacheKey()) // the same picture plays on
        picture.showIn(*layers->moving);

    // The tile layer is emptied when it is not used, and also for an animated picture, which the
    // moving layer shows.
    layers->tile->setHidden(!isLevelTile());
    layers->tile->setPicture(isLevelTile() && !moves ? picture.image() : QImage());

    // The corner is set back to 0 if need be, as the radius or the picture may have changed since
    // the last drawing.
    const bool isRounded = !moves && attrib->borderRadius() > 0;
    layers->still->setCorner(isRounded ? attrib->borderRadius() : 0);
    layers->still->setClips(isRounded);
    // Leads to draw() through the function that initControl() has set.
    layers->still->redraw();
}

bool DecorImage::hitTestEnded(const plat::Fingers &touches)
{
    const auto *attrib = getAttrib<DecorImgAttrib>();
    const bool enlarges = attrib && attrib->displayType() == DecorImgAttrib::Enlarges;
    // A picture that enlarges leaves out the touch handling of Look and raises no click.
    if (!enlarges)
        Look::hitTestEnded(touches);
    if (!attrib || !takesTouch(touches))
        return false;
    // The click follows a tenth of a second after this method has returned true, so the caller
    // goes on before any handler runs.
    if (!enlarges)
        m_calls.after(clickDelay, [this] { raiseEvent(WidgetEvent::Click); });
    else if (plat::View *page = getMainView())
        page->add<BigImageView>(page->bounds(), getImage(*attrib));
    return true;
}

plat::View *DecorImage::SubView() const
{
    const auto *layers = control<Layers>();
    // There is no tile before initControl() has made the control.
    return layers ? layers->tile : nullptr;
}

void DecorImage::setImage(const QString &name)
{
    m_indicator = plat::Bundle::image(name);
    if (auto *layers = control<Layers>())
        layers->indicator->setPicture(m_indicator);
}

DecorPicture &DecorImage::getImage(const DecorImgAttrib &attrib)
{
    // Made anew only if the record now describes another picture, so repeated drawing does not
    // start from the source again.
    if (!m_picture || !m_picture->isOf(attrib))
        m_picture.emplace(attrib);
    return *m_picture;
}

bool DecorImage::isLevelTile() const
{
    return getProperVar() == u"decibel_top" || getProperVar() == u"decibel_bottom";
}

// Paints the still layer: the picture unless it is animated, then the border on top. A level tile
// gets neither here.
void DecorImage::draw(QPainter &painter, const QRectF &area)
{
    const auto *attrib = getAttrib<DecorImgAttrib>();
    if (!attrib || isLevelTile())
        return;
    DecorPicture &picture = getImage(*attrib);
    const Draw::Pen pen = borderPen(*attrib);
    QRectF rect = area;
    if (picture.isAnimated()) {
        painter.setClipRect(area, Qt::IntersectClip); // half of a thick border lies outside
    } else {
        // The picture moves in by the full width of the pen, which leaves room for the border:
        // with a pen of 2, an area of 100 by 60 becomes 96 by 56.
        rect.adjust(pen.width, pen.width, -pen.width, -pen.width);
        // On the page, a picture that enlarges at a tap looks like a stretched one.
        const int type = attrib->displayType() == DecorImgAttrib::Enlarges ? Draw::Stretch : attrib->displayType();
        const bool isScaled = type == Draw::Stretch || type == Draw::StretchToo || type == Draw::Fit;
        // Only types that fit the picture to the rectangle may use a reduced copy. For the others
        // the picture's own size matters, so they get the original.
        Draw::drawImage(&painter, isScaled ? picture.reduced(rect.size()) : picture.image(), rect, attrib->imageAlign(),
                        type, Draw::getOrientation(attrib->imageRotate()));
    }
    if (const int radius = attrib->borderRadius(); radius > 0)
        Draw::drawRoundSquare(&painter, rect, pen, {}, VxSize(radius, radius));
    else
        Draw::drawRectangle(&painter, rect, pen, {});
}

// Scripts

const ScriptMember<DecorImage> DecorImage::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Picture, &DecorImage::get_ImageProperty, &DecorImage::set_ImageProperty},
    {2, Placement, &DecorImage::get_ImageProperty, &DecorImage::set_ImageProperty},
    {3, MemberId::PictureDisplay, &DecorImage::get_ImageProperty, &DecorImage::set_ImageProperty},
    {4, MemberId::PictureRotation, &DecorImage::get_ImageProperty, &DecorImage::set_ImageProperty},
    {5, Unused, &DecorImage::get_ImageProperty, &DecorImage::set_ImageProperty},
    {6, MemberId::BorderColour, &DecorImage::get_LineProperty, &DecorImage::set_LineProperty},
    {7, MemberId::HasBorder, &DecorImage::get_LineProperty, &DecorImage::set_LineProperty},
    {8, MemberId::DashStyle, &DecorImage::get_LineProperty, &DecorImage::set_LineProperty},
    {9, MemberId::BorderWidth, &DecorImage::get_LineProperty, &DecorImage::set_LineProperty},
    {11, MemberId::VariableName, &DecorImage::get_RefProperty, nullptr},
    {12, MemberId::ReferenceVariable, &DecorImage::get_RefProperty, &DecorImage::set_RefProperty},
    {15, MemberId::Width, &DecorImage::get_AtomProperty, &DecorImage::set_AtomProperty},
    {16, MemberId::Height, &DecorImage::get_AtomProperty, &DecorImage::set_AtomProperty},
    {18, MemberId::Hidden, &DecorImage::get_GdiProperty, &DecorImage::set_GdiProperty},
    {19, MemberId::Draggable, &DecorImage::get_BaseProperty, &DecorImage::set_DragProperty},
};

const ScriptAction<DecorImage> DecorImage::s_actions[] = {{17, MemberId::Move, &DecorImage::raw_MoveAtom}};

ScriptResult DecorImage::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult DecorImage::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult DecorImage::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult DecorImage::get_ImageProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<DecorImgAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    // An id without a case, such as Unused, leaves the value as it was and still counts as done.
    switch (id) {
    case MemberId::Picture:
        value.setValueWithString(attrib->imagePath());
        break;
    case Placement:
        // A placement that is not in the list has no number for scripts, so the value stays
        // untouched.
        if (const int index = int(placements.indexOf(attrib->imageAlign())); index >= 0)
            value.setValueWithInt(FirstPlacement + index);
        break;
    case MemberId::PictureDisplay:
        // Display type 2 is reported as 1099.
        value.setValueWithInt(plus(attrib->displayType(), FirstDisplayType));
        break;
    case MemberId::PictureRotation:
        value.setValueWithInt(plus(attrib->imageRotate(), FirstRotation));
        break;
    }
    return ScriptResult::Done;
}

ScriptResult DecorImage::set_ImageProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<DecorImgAttrib>();
    // An empty name is refused before anything changes, so the picture cannot be cleared this way.
    if (!attrib || (id == MemberId::Picture && value.toStringX().isEmpty()))
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Picture:
        loadSource(value.toStringX());
        break;
    case Placement:
        // 1113 gives index 3 and so placement 16. A number outside the list keeps the present
        // placement.
        attrib->setImageAlign(placements.value(plus(value.toInt(), -FirstPlacement), attrib->imageAlign()));
        break;
    case MemberId::PictureDisplay:
        attrib->setDisplayType(plus(value.toInt(), -FirstDisplayType));
        break;
    case MemberId::PictureRotation:
        attrib->setImageRotate(plus(value.toInt(), -FirstRotation));
        break;
    }
    // A download has not arrived at this point; takeDownload() refreshes again when it has.
    refresh();
    return ScriptResult::Done;
}

ScriptResult DecorImage::set_DragProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    constexpr auto refused = ScriptResult(1); // this member's answer without a record
    if (set_BaseProperty(id, args, value) != ScriptResult::Done)
        return refused;
    // The drag helper has a switch of its own, which must follow the flag here as in
    // initControl().
    m_drag.setEnabled(m_Enabledrag);
    return ScriptResult::Done;
}

// Other pictures

void DecorImage::loadSource(const QString &source)
{
    // Finished downloads are cleared when the next one starts, not in takeDownload(): that runs
    // inside the callback of a list element, which would be destroyed under it. A std::list also
    // leaves running downloads in place while others come and go.
    if (StringLib::isUrlString(source)) {
        m_downloads.remove_if([](const PictureDownload &download) { return !download.isRunning(); });
        m_downloads.emplace_back(source, [this, source](const QByteArray &bytes) { takeDownload(source, bytes); });
    } else if (const QString path = pathInApp(source); QFileInfo(path).isFile()) {
        // A source that is neither an address nor an existing file changes nothing.
        setSource(-1, path);
    }
}

void DecorImage::takeDownload(const QString &address, const QByteArray &bytes)
{
    const QString path = pathInApp(PictureDownload::relativePath(address));
    // The checks run in order: the folder has to exist before the file is written. If one fails,
    // as with an empty answer, the old picture stays.
    if (bytes.isEmpty() || path.isEmpty() || !QDir().mkpath(QFileInfo(path).path()) || !FileLib::makeFile(path, bytes))
        return;
    const auto image = std::make_shared<ObjectImage>();
    image->setImagePath(path);
    image->setImageData(bytes);
    // The record gets both the key of the new image and the path of its file.
    setSource(m_pAttrib->getKeyFromImage(image), path);
    refresh();
}

void DecorImage::setSource(int key, const QString &path)
{
    if (auto *attrib = getAttrib<DecorImgAttrib>())
        attrib->setSource(key, path);
    m_picture.reset(); // the same file may hold another picture now
}

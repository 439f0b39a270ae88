/*
 * Shows one content at a time by making a widget in code and giving it attributes, mostly a copy
 * of those designed in the field's record. The functions that set a content prepare the
 * attributes, let host() tie the widget to the document and to a new view, and then start the
 * drawing or playing. Pictures reach the widget by key: addPicture() puts their bytes into image
 * objects registered with the record, and the next content uses the same keys again. clear() has
 * to come before another content, since host() just replaces the widget kept here.
 */
#include "widgets/ebook/field/MultiMediaStage.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/graphics/ObjectImage.h"
#include "platform/core/Turn.h"
#include "platform/io/Bundle.h"
#include "platform/view/View.h"
#include "widgets/ebook/field/EBookMultiMediaAttrib.h"
#include "widgets/ebook/field/MultiMediaContent.h"
#include "widgets/ebook/field/MultiMediaTransfer.h"
#include "widgets/ebook/media/EBookMedia.h"
#include "widgets/ebook/media/EBookMediaAttrib.h"
#include "widgets/ebook/picture/EBookSingleImage.h"
#include "widgets/ebook/slides/EBookMultiImage.h"
#include "widgets/ebook/slides/EBookMultiImageAttrib.h"
#include "widgets/ebook/slides/EBookSlideImage.h"
#include "widgets/ebook/slides/EBookSlideImageAttrib.h"
#include "widgets/ebook/text/EBookText.h"
#include "widgets/ebook/text/EBookTextAttrib.h"

#include <QUuid>

namespace {

// The rows of a list share the record of the field, and each shows something else.
template <class Record> std::shared_ptr<Record> copyOf(const std::shared_ptr<Record> &designed)
{
    // A missing record comes back as nullptr, which setImageInfo() checks for.
    return designed ? std::static_pointer_cast<Record>(RecordClasses::copyForCell(*designed)) : nullptr;
}

std::shared_ptr<EBookImage> widgetFor(const EBookImageAttrib &attrib)
{
    if (dynamic_cast<const EBookMultiImageAttrib *>(&attrib))
        return std::make_shared<EBookMultiImage>();
    if (dynamic_cast<const EBookSlideImageAttrib *>(&attrib))
        return std::make_shared<EBookSlideImage>();
    return std::make_shared<EBookSingleImage>();
}

} // namespace

// Does less than clear(), which reaches the record through m_field.
MultiMediaStage::~MultiMediaStage()
{
    if (m_pWidget)
        m_pWidget->setDocument(nullptr); // the form may have gone before
}

// An empty text shows a prompt in its place. The editor then passes on an empty text whatever is
// shown, so the prompt does not get into the content.
void MultiMediaStage::setTextInfo(plat::View &view, const QString &text, std::function<void(const QString &)> edit)
{
    const auto widget = std::make_shared<EBookText>();
    const std::shared_ptr<EBookTextAttrib> attrib = copyOf(record().textAttrib);
    attrib->setRtfData((text.isEmpty() ? plat::Bundle::text("InputScreen") : text).toUtf8());
    host(widget, attrib, view);
    widget->setMultiMediaEditor([edit = std::move(edit), isEmpty = text.isEmpty()](const QString &shown) {
        edit(isEmpty ? QString() : shown);
    });
    widget->drawItem();
}

int MultiMediaStage::setImageInfo(plat::View &view, const MultiMediaContent &content, const MultiMediaTransfer &files)
{
    const std::shared_ptr<EBookImageAttrib> attrib = copyOf(record().imageAttrib);
    qint64 count = content.storedPaths.size();
    // Nothing is hosted in this case, so widget() stays nullptr after clear().
    if (!attrib || count == 0)
        return 0;
    // More than one picture does not fit a single image, so a grid is made for them and the copy
    // is dropped. This is the one way that can answer a remainder; the others answer 0.
    if (attrib->nImageViewType == EBookImageAttrib::Single && count > 1)
        return showGeneratedGrid(view, content, files);
    // A grid of 2 rows and 3 columns takes 6 of 9 pictures. The product is formed in 64 bits, as
    // two large ints could overflow.
    if (const auto *grid = dynamic_cast<EBookMultiImageAttrib *>(attrib.get()))
        count = std::min(count, qint64(grid->nMultiModeRowCount) * grid->nMultiModeColumnCount);
    // addPicture() finds the next position by counting the entries, so designed pictures in the
    // copy have to go first.
    attrib->imageInfoDic.clear();
    for (int index = 0; index < count; ++index)
        addPicture(*attrib, content.mediaFilePath(index), files.pictureOrDownload(content, index),
                   EBookImageInfo::Whole, {100, 100});
    showPictures(view, attrib);
    return 0;
}

// The path goes into the copy before host() hands it over, and setRunmode() follows once the
// widget has its document and view.
void MultiMediaStage::setVideoInfo(plat::View &view, const QString &filePath)
{
    const auto widget = std::make_shared<EBookMedia>();
    const std::shared_ptr<EBookMediaAttrib> attrib = copyOf(record().mediaAttrib);
    attrib->filePath = filePath;
    host(widget, attrib, view);
    widget->setRunmode();
}

void MultiMediaStage::clear()
{
    // Emptied first, so that a call back into clear() while the widget closes finds nothing to do
    // and widget() already answers nullptr.
    const std::shared_ptr<EBookTouch> widget = std::exchange(m_pWidget, nullptr);
    if (!widget)
        return;
    widget->closeAtom();
    widget->initDrawItem();
    widget->stopSounds();
    widget->setDocument(nullptr);
    plat::Turn::discard(widget); // a tap on the widget may have led here
    // The image objects stay registered and give up just their bytes; addPicture() fills them
    // again under the same keys.
    for (const int key : std::as_const(m_pictureKeys)) {
        if (ObjectImage *image = record().getImage(key))
            image->setImageData("");
    }
}

const EBookMultiMediaAttrib &MultiMediaStage::record() const
{
    return *m_field.getAttrib<EBookMultiMediaAttrib>();
}

// attrib must not be the designed record itself, as its opacity is overwritten. The widget gets a
// new view that fills the given one.
void MultiMediaStage::host(std::shared_ptr<EBookTouch> widget, const std::shared_ptr<Attrib> &attrib, plat::View &view)
{
    attrib->setOpacity(100); // the field's own view fades all that it holds
    widget->setAttrib(attrib);
    widget->setScriptIndex(-1); // no handler is meant for it
    widget->setDocument(m_field.getDocument());
    widget->setGDIManager(m_field.getGDIManager());
    widget->setOriginalRectangleForBoundsStatus(m_field.getOriginalRectangle()); // places the widget within the form
    widget->setWithIsRunTime(view.add(view.bounds()));
    m_pWidget = std::move(widget);
}

// Up to four pictures: the first at the left, the others down the right. Of more than four the first four, in a square.
int MultiMediaStage::showGeneratedGrid(plat::View &view, const MultiMediaContent &content,
                                       const MultiMediaTransfer &files)
{
    const int count = int(content.storedPaths.size());
    const bool isMoreMode = count > 4;
    const auto grid = std::make_shared<EBookMultiImageAttrib>();
    grid->nMultiModeColumnCount = 2;
    // The caller has made sure of two pictures or more; a single one would give no rows.
    grid->nMultiModeRowCount = isMoreMode ? 2 : count - 1;
    const QSizeF size = view.bounds().size();
    for (int place = 0; place < 2 * grid->nMultiModeRowCount; ++place) {
        // The cells run row by row. Three pictures give the indexes 0, 1, -1, 2, and four give 0,
        // 1, -1, 2, -1, 3. The -1 marks a cell under the tall first picture: it has an empty path
        // and keeps the next picture in the right column.
        const int index = isMoreMode || place < 2 ? place : place % 2 ? (place + 1) / 2 : -1;
        const bool isTall = !isMoreMode && place == 0;
        // With three pictures in a view of 300 by 200 the first gets 150 by 200 and the others 150
        // by 100.
        addPicture(*grid, content.mediaFilePath(index), files.pictureOrDownload(content, index),
                   isTall || count == 2 ? EBookImageInfo::Stretched : EBookImageInfo::Whole,
                   {size.width() / 2, size.height() / (isTall ? 1 : grid->nMultiModeRowCount)});
    }
    showPictures(view, grid);
    return isMoreMode ? count - 4 : 0;
}

// attrib must hold its pictures by now, as the drawing follows at once. Its class picks the
// widget.
void MultiMediaStage::showPictures(plat::View &view, const std::shared_ptr<EBookImageAttrib> &attrib)
{
    const std::shared_ptr<EBookImage> widget = widgetFor(*attrib);
    host(widget, attrib, view);
    widget->setMultiMediaMode(true);
    widget->drawItem();
}

// Adds a picture at the next position.
void MultiMediaStage::addPicture(EBookImageAttrib &attrib, const QString &path, const QByteArray &bytes, int stretch,
                                 QSizeF cell)
{
    const int place = int(attrib.imageInfoDic.size());
    // Positions come one after the other from 0, so at most one key is missing here. After a
    // content of 3 pictures, one of 5 uses the 3 keys again and adds 2.
    if (place == m_pictureKeys.size()) {
        const auto image = std::make_shared<ObjectImage>();
        image->addRef();
        image->setImagePath(QUuid::createUuid().toString()); // pictures of one path would share their key
        image->setImageData("");
        m_pictureKeys << record().getKeyFromImage(image);
    }
    if (ObjectImage *image = record().getImage(m_pictureKeys[place]))
        image->setImageData(bytes);
    EBookImageInfo info;
    info.nImageGDIKey = m_pictureKeys[place];
    info.imagePath = path;
    info.nImageStretch = stretch;
    info.nWidth = int(cell.width());
    info.nHeight = int(cell.height());
    // Positions in imageInfoDic count from 1, those in m_pictureKeys from 0.
    attrib.imageInfoDic.insert(place + 1, info);
}

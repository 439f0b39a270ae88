#include "widgets/ebook/field/EBookMultiMediaAtomCore.h"

#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/RecordOperation.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/roles/RowScroll.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Device.h"
#include "platform/core/Handler.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Controller.h"
#include "widgets/ebook/base/EBookTouch.h"
#include "widgets/ebook/field/EBookMultiMediaAttrib.h"
#include "widgets/ebook/field/MultiMediaFieldView.h"
#include "widgets/ebook/field/MultiMediaThumbnail.h"

using Taken = plat::Cameras::Taken;

template <class... Args> auto EBookMultiMediaAtomCore::whileShown(std::function<void(Args...)> call)
{
    return [self = WeakPointer<EBookMultiMediaAtomCore>(this), shown = wanted(), call](Args... args) {
        if (self && self->takesInput() && self->wanted() == shown)
            call(args...);
    };
}

void EBookMultiMediaAtomCore::setContentString(const QString &text, bool changeFlag)
{
    Touch::setContentString(text, changeFlag);
    refresh();
}

void EBookMultiMediaAtomCore::initControl()
{
    m_shown.reset();
    m_stage.clear();
    if (view())
        plat::TextBox::leaveAll(view());
    m_builtFor = getRectangle().getRect().normalized().size();
    auto *made = getAttrib<EBookMultiMediaAttrib>() ? makeControl<MultiMediaFieldView>(m_builtFor) : nullptr;
    if (!made)
        return;
    made->onKind = [this](int kind) { chooseKind(kind); };
    made->onMenu = [this] { showMenu(); };
    made->onThumbnail = [this] { showContent(); };
    made->onMore = [this] { showSlideImageView(4); };

    // Each letter goes into the value at once: a button may save the record without ending the edit.
    for (plat::TextBox *box : {&made->inputTextView(), &made->subInputTextView()}) {
        const bool isCaption = box == &made->subInputTextView();
        box->mayBegin = [this] { return takesInput(); };
        box->mayChange = [this, box](int from, int, const QString &added) { return mayChange(*box, from, added); };
        box->onBegin = [this, isCaption] {
            const double below = isCaption ? view()->bounds().height() - m_builtFor.height() : 0;
            if (FormController *form = getUIViewController())
                form->moveViewPosition(getOriginalRectangle().Bottom() + below, m_objDoc->getKeyBoardHeight());
        };
        box->onChange = [this, self = WeakPointer<CAtom>(this), box, isCaption] {
            if (!self) // a box that goes with its field ends the letter that is being composed
                return;
            (isCaption ? m_content.subText : m_content.rtfMemory) = box->text();
            if (m_shown == wanted())
                writeValue();
        };
        box->onEnd = [self = WeakPointer<EBookMultiMediaAtomCore>(this)] {
            if (self)
                self->textEditingEnded();
        };
    }
}

// Another record may have the same value, and another thumbnail.
void EBookMultiMediaAtomCore::loadEnding()
{
    const auto *attrib = getAttrib<EBookMultiMediaAttrib>();
    if (attrib && !attrib->thumbnailDBFieldName.isEmpty())
        m_shown.reset();
    if (!getRowScroll())
        m_value.state().notes.clear();
    refresh();
}

bool EBookMultiMediaAtomCore::saveEnding(int result)
{
    bool isComplete = Touch::saveEnding(result);
    if (result == NoRecord::Failed || result == NoRecord::Deleted)
        return isComplete;
    // While the shown content is outdated, the thumbnail is that of the value before. In a stored record, without a
    // choice of this user, it may show a photo of his that another one has named.
    const bool isCopy = isNewRecord() && !m_thumbnailImage.isNull();
    if (m_shown == wanted() && (isCopy || m_value.state().notes.isValid())) {
        isComplete = MultiMediaThumbnail::save(*this, m_thumbnailImage) && isComplete;
        m_value.state().notes.clear();
    }
    isComplete = saveThumbnailsOfRows() && isComplete;
    if (!transfer().usesServer() || transfer().uploadServer(savedPaths()) || !canSave() || !getDBMaster())
        return isComplete;
    tellNotice("File not sent"); // it would be gone with this form
    return false;
}

void EBookMultiMediaAtomCore::closeAtom()
{
    if (m_stage.widget())
        m_stage.widget()->closeAtom();
    stopSounds();
    if (m_pPopup)
        m_pPopup->remove();
}

void EBookMultiMediaAtomCore::stopSounds()
{
    if (m_stage.widget())
        m_stage.widget()->stopSounds();
}

void EBookMultiMediaAtomCore::drawItem()
{
    if (view() && m_builtFor != getRectangle().getRect().normalized().size())
        initControl();
    Touch::drawItem();
    if (view() && m_shown != wanted())
        rebuild();
}

bool EBookMultiMediaAtomCore::hitTestEnded(const plat::Fingers &touches)
{
    if (!takesInput())
        return false;
    if (isTouched(touches))
        return true;
    plat::TextBox::leaveAll(view());
    return false;
}

void EBookMultiMediaAtomCore::stopVoices()
{
    if (auto *picture = dynamic_cast<AnimatedPicture *>(m_stage.widget()))
        picture->stopVoices();
    else
        stopSounds();
}

MultiMediaFieldView *EBookMultiMediaAtomCore::view() const
{
    return control<MultiMediaFieldView>();
}

bool EBookMultiMediaAtomCore::takesInput() const
{
    return m_objDoc && view() && !m_pAttrib->isReadOnly() && !m_pAttrib->isDisabled() && !m_pAttrib->isHidden();
}

EBookMultiMediaAtomCore::Shown EBookMultiMediaAtomCore::wanted() const
{
    return {getContentString(false), rowId()};
}

qint64 EBookMultiMediaAtomCore::rowId() const
{
    return getRowScroll() ? getRowScroll()->idOfRow(rowIndex()) : 0;
}

// In a list the designed widget transfers for all rows, since its copies on the screen show one after the other.
MultiMediaTransfer &EBookMultiMediaAtomCore::transfer()
{
    auto *designed = isScrollBinded() ? dynamic_cast<EBookMultiMediaAtomCore *>(m_pAttrib->getTargetAtom()) : nullptr;
    return designed ? designed->m_transfer : m_transfer;
}

bool EBookMultiMediaAtomCore::isNewRecord() const
{
    return !getRowScroll() && getInsertMode() == SqlKind::Insert;
}

bool EBookMultiMediaAtomCore::storedThumbnailFits() const
{
    return !isNewRecord() && !m_value.state().notes.isValid();
}

bool EBookMultiMediaAtomCore::saveThumbnailsOfRows()
{
    bool isComplete = true;
    RowScroll *rows = getRowScroll();
    for (int row = 0, column = getScrollIndex(); rows && row < rows->builtContent(); ++row) {
        const CellFile *file = m_value.rows()->cellFile(row, column);
        const QVariant thumbnail = file ? file->notes : QVariant();
        if (!thumbnail.isValid())
            continue;
        if (const CAtom *cell = rows->findAtom(getProperVar(), row))
            isComplete = MultiMediaThumbnail::save(*cell, thumbnail.value<QImage>()) && isComplete;
        if (CellFile *now = m_value.rows()->cellFile(row, column)) // rows may have gone meanwhile
            now->notes.clear();
    }
    return isComplete;
}

QStringList EBookMultiMediaAtomCore::savedPaths() const
{
    const RowScroll *rows = getRowScroll();
    QStringList values{rows ? QString() : getContentString(false)};
    for (int row = 0; rows && row < rows->builtContent(); ++row)
        values << rows->getData(row, getProperVar(), false);
    values.removeAll("");
    QStringList paths;
    for (const QString &value : std::as_const(values))
        paths << MultiMediaContent::read(value, {}).storedPaths;
    return paths;
}

// Showing

void EBookMultiMediaAtomCore::rebuild()
{
    const auto &attrib = *getAttrib<EBookMultiMediaAttrib>();
    m_shown.reset(); // an edit that is under way was for the value before
    plat::TextBox::leaveAll(view());
    view()->inputTextView().setHidden(true);
    if (m_pPopup)
        m_pPopup->remove();
    m_shown = wanted();

    const MultiMediaContent::Options options{transfer().usesServer(), attrib.autoFolder, attrib.createThumbnail,
                                             attrib.isSubText};
    const int kindBefore = m_content.selectedType;
    m_content = {};
    m_content.options = options;
    m_content.selectedType = kindBefore;
    if (!m_shown->value.isEmpty())
        m_content = MultiMediaContent::read(m_shown->value, options, kindBefore);
    view()->subInputTextView().setText(m_content.subText);
    createMultiMedia();
}

void EBookMultiMediaAtomCore::createMultiMedia()
{
    resetContentWidgets();
    const bool isEmpty = getContentString(false).isEmpty();
    m_thumbnailImage =
        isEmpty ? QImage() : MultiMediaThumbnail::settingThumbnail(*this, m_content, transfer(), storedThumbnailFits());
    if (!view())
        return;
    setSubTextInfo();
    if (isEmpty) {
        view()->showEmpty();
        return;
    }
    view()->showFilled(!m_pAttrib->isReadOnly());
    if (m_thumbnailImage.isNull())
        showContent();
    else
        showThumbnail();
}

void EBookMultiMediaAtomCore::showContent()
{
    view()->setThumbnail({});
    if (m_stage.widget()) // pictures are still there behind their thumbnail
        return;
    plat::View &host = view()->multiMediaView();
    switch (m_content.selectedType) {
    case MultiMediaContent::Text:
        m_stage.setTextInfo(host, m_content.rtfMemory, [this](const QString &text) { beginTextEditing(text); });
        break;
    case MultiMediaContent::Images:
        if (const int more = m_stage.setImageInfo(host, m_content, transfer()))
            view()->addMoreLabel(more);
        break;
    case MultiMediaContent::Video:
    case MultiMediaContent::Sound:
        m_stage.setVideoInfo(host, transfer().clip(m_content));
        break;
    }
}

void EBookMultiMediaAtomCore::showThumbnail()
{
    if (m_thumbnailImage.isNull())
        return;
    if (m_content.selectedType != MultiMediaContent::Images)
        resetContentWidgets();
    view()->setThumbnail(m_thumbnailImage);
}

void EBookMultiMediaAtomCore::resetContentWidgets()
{
    m_stage.clear();
    view()->clearContent();
}

void EBookMultiMediaAtomCore::setSubTextInfo()
{
    const auto &attrib = *getAttrib<EBookMultiMediaAttrib>();
    const bool isShown = attrib.isSubText && !attrib.isReadOnly() && !getContentString(false).isEmpty() &&
                         m_content.selectedType != MultiMediaContent::Text;
    const double height = view()->placeCaption(!isShown                 ? MultiMediaFieldView::NoCaption
                                               : attrib.subTextPos == 0 ? MultiMediaFieldView::Above
                                                                        : MultiMediaFieldView::Below);
    if (m_atomView && m_atomView->frame().height() != height) // what lies outside the view gets no touches
        m_atomView->setFrame({m_atomView->frame().topLeft(), QSizeF(m_atomView->frame().width(), height)});
}

void EBookMultiMediaAtomCore::showSlideImageView(int index)
{
    const auto shown = m_shown;
    QByteArrayList pictures;
    for (int place = 0; place < m_content.storedPaths.size(); ++place) {
        if (!m_content.storedPaths[place].isEmpty())
            pictures << transfer().pictureOrDownload(m_content, place);
    }
    if (view() && m_shown == shown)
        view()->openViewer(pictures, index);
}

// What the user does

void EBookMultiMediaAtomCore::chooseKind(int kind)
{
    if (!takesInput())
        return;
    if (kind == MultiMediaContent::Text) {
        m_content.selectedType = kind;
        replaceThumbnail({});
        beginTextEditing("");
    } else {
        using plat::Cameras;
        pick(kind == MultiMediaContent::Images  ? Cameras::Library
             : kind == MultiMediaContent::Sound ? Cameras::Music
                                                : Cameras::Films,
             [this, kind](const Taken &taken) { takeContent(kind, taken); });
    }
}

void EBookMultiMediaAtomCore::beginTextEditing(const QString &text)
{
    if (!takesInput())
        return;
    plat::TextBox &box = view()->inputTextView();
    box.setText(text);
    box.setHidden(false);
    box.focus();
}

// The field would cut off the end of a text that is too long for it. Of a pasted text what fits is taken.
bool EBookMultiMediaAtomCore::mayChange(plat::TextBox &box, int from, const QString &added)
{
    const auto *attrib = getAttrib<EBookMultiMediaAttrib>();
    if (added.isEmpty() || !isDBIO() || attrib->getType() != InputScndAttrib::Char || attrib->getFieldLen() <= 0)
        return true;
    const QString text = box.text();
    MultiMediaContent changed = m_content;
    (&box == &view()->subInputTextView() ? changed.subText : changed.rtfMemory) = text;
    const qsizetype excess = changed.write().size() - attrib->getFieldLen();
    if (excess <= 0)
        return true;
    QString taken = added.chopped(qMin(excess, added.size()));
    if (!taken.isEmpty() && taken.back().isHighSurrogate())
        taken.chop(1); // half an emoji is no letter
    if (!taken.isEmpty()) {
        box.setText(QString(text).replace(from, added.size(), taken));
        plat::notify(box.onChange);
    }
    return false;
}

void EBookMultiMediaAtomCore::textEditingEnded()
{
    if (FormController *form = getUIViewController())
        form->restoreViewPosition();
    if (!view() || view()->inputTextView().isHidden())
        return;
    view()->inputTextView().setHidden(true);
    if (m_shown != wanted())
        return;
    if (m_shown->value.isEmpty()) // even without a letter the content is a text now
        writeValue();
    createMultiMedia();
}

void EBookMultiMediaAtomCore::pick(plat::Cameras::Source source, const std::function<void(const Taken &)> &take)
{
    const auto done = whileShown(std::function([take](const Taken *taken) {
        VxLog::debug(taken ? "imagePicker finish" : "imagePicker cencel");
        if (taken && !taken->file.isEmpty())
            take(*taken);
    }));
    plat::service<plat::Cameras>().pick(source, source == plat::Cameras::Music, done);
}

void EBookMultiMediaAtomCore::takeContent(int kind, const Taken &taken)
{
    if (taken.image.isNull() == (kind == MultiMediaContent::Images))
        return;
    MultiMediaContent content;
    content.options = m_content.options;
    content.selectedType = kind;
    content.storedPaths = {transfer().takeAsContent(taken, content.folder())};
    if (content.storedPaths.first().isEmpty())
        return;
    m_content = content;
    replaceThumbnail({});
    writeValue();
    createMultiMedia();
    replaceThumbnail(m_thumbnailImage);
}

void EBookMultiMediaAtomCore::writeValue()
{
    const QString value = m_content.write();
    m_shown = Shown{value, rowId()}; // set first, since a list draws its row at once
    Touch::setContentString(value, true);
    m_shown = wanted();
}

void EBookMultiMediaAtomCore::showMenu()
{
    if (!takesInput())
        return;
    plat::TextBox::leaveAll(view());
    QStringList entries{"Cancel"}; // the keys of the texts
    if (m_content.options.createThumbnail)
        entries << "SetThumbnail"
                << "ShowThumbnail";
    entries << "DeleteContent";
    const auto answered = whileShown(std::function([this, entries](int button, const QString &) {
        const QString entry = entries.value(button);
        if (entry == "SetThumbnail") {
            showDialogViewOfThumbnail();
        } else if (entry == "ShowThumbnail") {
            showThumbnail();
        } else if (entry == "DeleteContent") {
            replaceThumbnail({});
            setContentString("", true);
        }
    }));
    QStringList buttons;
    for (const QString &entry : std::as_const(entries))
        buttons << plat::Bundle::text(entry);
    plat::show({.buttons = buttons, .sheet = true, .anchor = view(), .answered = answered});
}

void EBookMultiMediaAtomCore::showDialogViewOfThumbnail()
{
    if (!screenView())
        return;
    if (m_content.selectedType != MultiMediaContent::Images) { // only pictures give a thumbnail
        pickThumbnail();
        return;
    }
    QStringList rows;
    for (int index = 0; index < m_content.storedPaths.size(); ++index)
        rows << m_content.mediaFilePath(index).section(u'/', -1);
    const QSizeF size = plat::Device::current().tablet ? QSizeF(384, 460) : QSizeF(250, 280);
    m_pPopup = screenView()->add<SimplePopupView>(QRectF({}, size));
    m_pPopup->setTitle(plat::Bundle::text("Thumbnail"), "zorel_pop_title_icon_search");
    m_pPopup->setList(rows << plat::Bundle::text("BrowsePictures"));
    m_pPopup->setDelegate(this);
}

void EBookMultiMediaAtomCore::selectedSimplePopupRow(int row)
{
    VxLog::debug("[MultiMedia] selectedSimplePopupRow");
    if (!takesInput())
        return;
    if (row < m_content.storedPaths.size())
        setThumbnailSource(row, m_content.mediaFilePath(row));
    else
        pickThumbnail();
}

void EBookMultiMediaAtomCore::pickThumbnail()
{
    pick(plat::Cameras::Library, [this](const Taken &taken) {
        if (const QString path = transfer().keepInGallery(taken); !path.isEmpty())
            setThumbnailSource(-1, path);
    });
}

void EBookMultiMediaAtomCore::setThumbnailSource(int cut, const QString &path)
{
    m_content.thumbnailCut = cut;
    m_content.thumbnailFilePath = path;
    writeValue();
    createMultiMedia();
    if (!m_thumbnailImage.isNull())
        replaceThumbnail(m_thumbnailImage);
}

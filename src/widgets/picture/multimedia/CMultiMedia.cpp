#include "widgets/picture/multimedia/CMultiMedia.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DataNotice.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/LateTarget.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/controls/Toolbar.h"
#include "platform/controls/VideoView.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"
#include "platform/screen/Controller.h"
#include "widgets/picture/multimedia/CMultiMediaAttrib.h"
#include "widgets/picture/multimedia/MediaFiles.h"
#include "widgets/picture/multimedia/PictureGrid.h"
#include "widgets/picture/viewer/MultiMediaImageView.h"

#include <QFile>
#include <QUuid>

using plat::Cameras;

CMultiMedia::~CMultiMedia()
{
    closeMultiMediaImageView();
}

void CMultiMedia::setContentString(const QString &text, bool changeFlag)
{
    Touch::setContentString(text, changeFlag);
    refresh();
}

void CMultiMedia::initControl()
{
    m_shown.reset();
    makeControl<plat::View>();
}

void CMultiMedia::closeAtom()
{
    m_downloads.clear();
    stopSounds();
    closeMultiMediaImageView();
}

void CMultiMedia::stopSounds()
{
    if (m_pPlayer)
        m_pPlayer->pause();
}

void CMultiMedia::drawItem()
{
    Touch::drawItem();
    if (!control())
        return;
    const qint64 row = getRowScroll() ? getRowScroll()->idOfRow(rowIndex()) : 0;
    const Shown wanted{getContentString(false), control()->bounds().size(), row};
    if (std::exchange(m_shown, wanted) != wanted)
        setMultiMedia();
    for (plat::Button *button : m_choiceButtons + QList{m_pMenuButton}) {
        if (button)
            button->takesTouches = takesInput();
    }
}

bool CMultiMedia::hitTestEnded(const plat::Fingers &touches)
{
    return takesInput() && isTouched(touches);
}

bool CMultiMedia::isEditable() const
{
    const auto *attrib = getAttrib<CMultiMediaAttrib>();
    return attrib && attrib->isEditable();
}

bool CMultiMedia::takesInput() const
{
    return m_objDoc && isEditable() && !getAttrib()->isDisabled() && !getAttrib()->isHidden();
}

// Views

void CMultiMedia::setMultiMedia()
{
    m_downloads.clear();
    stopSounds();
    m_pPlayer = nullptr;
    if (m_pTextField) {
        m_pTextField->onChange = {}; // the value is another one by now
        m_pTextField->leave();
    }
    if (m_pContent)
        m_pContent->remove();
    m_pContent = control()->add(control()->bounds());
    m_choiceButtons.clear();

    const auto *attrib = getAttrib<CMultiMediaAttrib>();
    const AppSetting *setting = appSetting();
    if (!attrib || !setting)
        return;
    const MediaValue value = MediaValue::read(m_shown->value, attrib->isDescriptionAdd());
    const MediaFiles files(setting->appId(), value, attrib->isAutoSubFolder());
    control()->setGuarded(files.holdsFileOfUser()); // it is for his eyes: no script may save it with the screen
    switch (value.kind) {
    case MediaValue::Empty:
        initDefault();
        break;
    case MediaValue::Nothing:
        break;
    case MediaValue::Text:
        initText(m_shown->value);
        break;
    case MediaValue::Pictures:
        initImage(files);
        break;
    default:
        initMedia(files);
    }
}

void CMultiMedia::initDefault()
{
    initText("");
    const auto addChoice = [this](const char *picture, const std::function<void()> &pressed) {
        const QSize size = m_shown->size.toSize();
        const int place = int(m_choiceButtons.size()) + 1;
        m_choiceButtons << addButton(picture, {place * size.width() / 7, size.height() / 7}, pressed);
        m_choiceButtons.last()->setBorder(1.5, Qt::black);
    };
    addChoice("multimedia_text", [this] { textButtonPressed(); });
    addChoice("multimedia_image", [this] { pick(Cameras::Library, false, "setImg"); });
    addChoice("multimedia_sound", [this] { pick(Cameras::Music, false, "setSound"); });
    addChoice("multimedia_video", [this] { pick(Cameras::Library, true, "setVideo"); });
    showChoices(true);
}

void CMultiMedia::initText(const QString &text)
{
    auto *title = m_pContent->add<plat::Label>(m_pContent->bounds(), text);
    title->setAlign(Qt::AlignCenter);
    title->setLines(0);
    title->setBorder(1, Qt::black);
    addMenuButton(1);
}

void CMultiMedia::initImage(const MediaFiles &files)
{
    showPictures(files.pictures({}));
    const auto fetched = std::make_shared<MediaFiles::Fetched>();
    for (const QUrl &address : files.webPictures()) {
        const auto ends = [this, files, fetched, address](const plat::Reply &reply) {
            if (!m_pContent || !reply.isGood() || reply.body.isEmpty())
                return;
            fetched->insert(address, reply.body);
            m_pContent->remove();
            m_pContent = control()->add(control()->bounds());
            showPictures(files.pictures(*fetched));
            refresh();
        };
        m_downloads << plat::Net::start({.url = address}, {.ends = ends});
    }
}

void CMultiMedia::showPictures(const QByteArrayList &pictures)
{
    if (!pictures.isEmpty()) {
        auto *grid = m_pContent->add<PictureGrid>(m_pContent->bounds(), pictures);
        grid->onTap = [this, pictures](int index) { openViewer(pictures, index); };
    }
    addMenuButton(1); // the menu also empties a field whose pictures are gone
}

void CMultiMedia::initMedia(const MediaFiles &files)
{
    if (const QUrl address = files.clip(); !address.isEmpty()) {
        auto *player = m_pContent->add<plat::VideoView>(m_pContent->bounds(), true);
        player->onEnd = [player] { player->seek(0); };
        player->open(address);
        player->play();
        m_pPlayer = player;
    }
    addMenuButton(6);
}

plat::Button *CMultiMedia::addButton(const char *picture, QPoint centre, const std::function<void()> &pressed)
{
    const QSize size = m_shown->size.toSize();
    auto *button = m_pContent->add<plat::Button>(QRectF(0, 0, size.width() / 7, size.height() / 7));
    button->setPosition(centre);
    button->setIcon(plat::Bundle::image(picture));
    button->onTap = [this, pressed](plat::Button &) {
        if (takesInput())
            pressed();
    };
    return button;
}

void CMultiMedia::addMenuButton(int sevenths)
{
    if (!isEditable())
        return;
    const QSize size = m_shown->size.toSize();
    const int lowest = size.height() - size.height() / 14 - (m_pPlayer ? int(plat::VideoView::barHeight) : 0);
    const QPoint middle(6 * size.width() / 7, qMin(sevenths * size.height() / 7, lowest));
    m_pMenuButton = addButton("multimedia_menu", middle, [this] { menuSet(); });
    m_pMenuButton->setBackground(QColor(255, 255, 255, 200)); // the icon is dark, as photos and films may be
    m_pMenuButton->setCorner(6);
}

void CMultiMedia::showChoices(bool shown)
{
    for (plat::Button *button : std::as_const(m_choiceButtons)) {
        if (button)
            button->setHidden(!shown);
    }
    if (m_pMenuButton)
        m_pMenuButton->setHidden(shown);
}

// What the user does

void CMultiMedia::textButtonPressed()
{
    VxLog::debug("setText");
    showChoices(false);
    m_pTextField = m_pContent->add<plat::TextBox>(m_pContent->bounds());
    m_pTextField->setBorder(1, Qt::black);
    m_pTextField->setAlign(Qt::AlignCenter);
    m_pMenuButton->toFront();

    if (plat::Device::current().keyboard > 0) { // elsewhere the return key does the same
        auto toolbar = std::make_unique<plat::Toolbar>();
        toolbar->setItems({{}, {plat::Bundle::text("Done"), [this] { textFieldFinished(); }, true}});
        m_pTextField->setBar(std::move(toolbar));
    }
    m_pTextField->onReturn = [this] {
        textFieldFinished();
        return true;
    };
    m_pTextField->onChange = [this, self = WeakPointer<CAtom>(this)] {
        if (self && m_shown)
            takeLetters();
    };
    m_pTextField->onBegin = [this] {
        if (FormController *form = getUIViewController())
            form->moveViewPosition(getOriginalRectangle().Bottom(), m_objDoc->getKeyBoardHeight());
    };
    m_pTextField->onEnd = [this] {
        if (FormController *form = getUIViewController())
            form->restoreViewPosition();
    };
    m_pTextField->focus();
    if (m_objDoc) // the field that had the focus may have closed the form
        m_objDoc->showToolbar();
}

// Each letter goes into the value at once: a button may save the record without ending the edit.
void CMultiMedia::takeLetters()
{
    m_shown->value = m_pTextField->text(); // set first, or the next drawing would end the edit
    Touch::setContentString(m_shown->value, true);
    m_shown->value = getContentString(false);
}

void CMultiMedia::textFieldFinished()
{
    if (!m_pTextField)
        return;
    VxLog::debug("done");
    m_pTextField->leave(); // ends the letter that is being composed
    m_shown.reset();       // an empty text brings the buttons back
    setContentString(m_pTextField->text(), true);
}

// The user may move his own file away. Answers the name of the copy, "": there is none.
QString CMultiMedia::keepInGallery(const QString &file) const
{
    const QString name = MediaValue::Gallery + QUuid::createUuid().toString(QUuid::Id128) + MediaValue::endingFor(file);
    if (QFile::copy(file, pathInApp(name)))
        return name;
    VxLog::error(getProperVar() + " cannot keep the picked file");
    tellNotice("File not written");
    return "";
}

void CMultiMedia::pick(Cameras::Source source, bool videosToo, const char *logLine)
{
    VxLog::debug(logLine);
    showChoices(false);
    const auto done = [target = LateTarget(*this), source](const Cameras::Taken *taken) {
        auto *field = target.get<CMultiMedia>();
        if (!field || !field->getContentString(false).isEmpty())
            return;
        if (!taken && source != Cameras::Music)
            VxLog::debug("Cancel Choose Image");
        const QString copy = taken ? field->keepInGallery(taken->file) : QString();
        if (copy.isEmpty())
            field->menuSet();
        else
            field->setContentString(copy, true);
    };
    plat::service<Cameras>().pick(source, videosToo, done);
}

// Gives up the choice that is under way, or the content.
void CMultiMedia::menuSet()
{
    VxLog::debug("menuSet");
    m_shown.reset();
    if (!getContentString(false).isEmpty())
        setContentString("", true);
    refresh();
}

void CMultiMedia::openViewer(const QByteArrayList &pictures, int index)
{
    plat::View *screen = screenView();
    if (!screen)
        return;
    closeMultiMediaImageView();
    m_pViewer = screen->add<MultiMediaImageView>(screen->bounds());
    m_pViewer->imgData = pictures;
    m_pViewer->imgNum = index;
    m_pViewer->closeMultiMediaImageView = [this] { closeMultiMediaImageView(); };
    m_pViewer->modifyLayout();
}

void CMultiMedia::closeMultiMediaImageView()
{
    if (m_pViewer)
        m_pViewer->remove();
    m_pViewer = nullptr;
}

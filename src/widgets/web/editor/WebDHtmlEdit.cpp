#include "widgets/web/editor/WebDHtmlEdit.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/RecordOperation.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/Growth.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/WidgetPage.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/ServerImage.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/PageTemplate.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"
#include "platform/scroll/ScrollView.h"
#include "platform/services/OtherApps.h"
#include "widgets/web/WebMemberId.h"
#include "widgets/web/editor/WebDHtmlEditAttrib.h"

#include <QBuffer>
#include <QFileInfo>
#include <QUuid>

namespace {

constexpr int kEditMode = 816;
const char kFontName[] = "맑은 고딕";
const QString kGallery = "@GALLERY:/";
const char kPageBase[] = "file:///var/containers/Bundle/Application/"; // only a local page can show picked files

qint64 sizeAsPng(const QImage &image)
{
    QBuffer buffer;
    image.save(&buffer, "PNG");
    return buffer.data().size();
}

// The text comes from other users, and must not lead the editor to another page.
bool openOutside(const QString &address, bool byLink)
{
    if (byLink && (address.startsWith("http:") || address.startsWith("https:")))
        plat::service<plat::OtherApps>().open(address);
    return false;
}

} // namespace

const ScriptMember<WebDHtmlEdit> WebDHtmlEdit::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &WebDHtmlEdit::get_EditorProperty, &WebDHtmlEdit::set_EditorProperty},
    {1, MemberId::Hidden, nullptr, &WebDHtmlEdit::set_GdiProperty},
    {6, WebMemberId::Source, &WebDHtmlEdit::get_EditorProperty, nullptr},
    {9, kEditMode, &WebDHtmlEdit::get_EditorProperty, &WebDHtmlEdit::set_EditorProperty},
    {11, 793, nullptr, &WebDHtmlEdit::set_Cookie},
};

const ScriptAction<WebDHtmlEdit> WebDHtmlEdit::s_actions[] = {
    {10, WebMemberId::Login, &WebDHtmlEdit::raw_Login},
};

QString WebDHtmlEdit::getContentString(bool) const
{
    const QString server = serverUri();
    return m_sources.forRecord(getBodyInnerHTML(), server, [&](const QString &name, const QByteArray &bytes) {
        return ServerImage::uploadServerImage(server, name, bytes).has_value();
    });
}

void WebDHtmlEdit::setContentString(const QString &text, bool)
{
    Touch::setContentString(text, true);
    m_shown.reset();
    showStoredValue();
    refresh();
}

bool WebDHtmlEdit::clearContent(bool, bool isNotClearValue)
{
    if (isNotClearValue && !isDBIO())
        return true;
    m_sources.clear();
    setContentString("", true);
    setAutoSize(false);
    return true;
}

void WebDHtmlEdit::initControl()
{
    if (auto *page = control<WidgetPage>()) {
        page->setFrame(getRectangle().getRect().normalized());
        refresh();
        return;
    }
    m_bPageLoaded = false;
    m_shown.reset();
    m_nHandOvers = 0;
    auto *page = makeControl<WidgetPage>(WidgetPage::WithIndicator);
    if (!page || !web())
        return;
    page->onLoaded = [this] { pageLoaded(); };
    web()->mayOpen = openOutside;
    web()->onMessage = [this, page](const QString &name, const QVariant &body, const QUrl &) {
        if (page->parentView())
            receive(name, body);
    };
    web()->setClear(true);
    web()->allowFiles({pathInApp(kGallery)});
    applyLogin();
    loadHtml();
}

void WebDHtmlEdit::loadEnding()
{
    const QString text = loadTextData();
    if (text.isNull())
        return;
    setContentString(text, false);
    getDBMaster()->setLoaded(text, getFieldIndex());
}

// The text is saved with its record, but a picture that the server has not taken would be gone with this form.
bool WebDHtmlEdit::saveEnding(int result)
{
    if (result == NoRecord::Failed || result == NoRecord::Deleted || !canSave() || serverUri().isEmpty() ||
        !m_sources.hasUnsent(getBodyInnerHTML()))
        return true;
    tellNotice("Picture not sent");
    return false;
}

void WebDHtmlEdit::drawItem()
{
    Touch::drawItem();
    auto *page = control<WidgetPage>();
    const auto *attrib = getAttrib<WebDHtmlEditAttrib>();
    if (!page || !attrib)
        return;
    page->setBackground(attrib->getColorBack().getColor());
    showStoredValue();
    if (isDBIO())
        setAutoSize(true);
}

bool WebDHtmlEdit::becomeFirstResponder()
{
    const auto *attrib = getAttrib<WebDHtmlEditAttrib>();
    if (!m_bPageLoaded || !web() || !attrib->isEditMode() || attrib->isHidden())
        return false;
    web()->focus();
    web()->run("takeCursor()");
    return true;
}

ScriptResult WebDHtmlEdit::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult WebDHtmlEdit::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult WebDHtmlEdit::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

// The page

plat::WebView *WebDHtmlEdit::web() const
{
    const auto *page = control<WidgetPage>();
    return page ? page->web() : nullptr;
}

QString WebDHtmlEdit::serverUri() const
{
    return appSetting() ? appSetting()->serverUri() : QString();
}

void WebDHtmlEdit::call(const QString &function, const QString &argument) const
{
    web()->run(function + "('" + PageTemplate::scriptText(argument) + "')");
}

void WebDHtmlEdit::loadHtml()
{
    const QString nonce = QUuid::createUuid().toString(QUuid::Id128); // no script of the page runs without the nonce
    web()->openText(PageTemplate::load("HtmlEditor", {{"%NONCE%", nonce}}), QUrl(kPageBase));
}

void WebDHtmlEdit::pageLoaded()
{
    const auto *attrib = getAttrib<WebDHtmlEditAttrib>();
    if (!attrib || std::exchange(m_bPageLoaded, true))
        return;
    call("setEditor_Padding_LeftRight", QString::number(attrib->leftMargin()));
    call("setEditor_Padding_TopBottom", QString::number(attrib->topMargin()));
    call("setEditor_LineHeight", "1.45");
    call("setEditor_LetterSpacing", "0");
    call("setEditor_FontName", kFontName);
    if (const ObjectFont *font = attrib->getFont(attrib->getFontKey())) {
        const Color colour = font->getColor();
        call("setEditor_FontSize", QString::number(font->getFont().getPixelSize()));
        call("setEditor_FontColor",
             QStringLiteral("rgb(%1, %2, %3)").arg(colour.getRed()).arg(colour.getGreen()).arg(colour.getBlue()));
    }
    call("setEditor_OverFlow", attrib->hasScrollBars() ? "auto" : "hidden");
    call("setEditor_TextAlign", "0");
    applyEditMode();
    showStoredValue();
    refresh();
}

void WebDHtmlEdit::applyEditMode() const
{
    if (web() && m_bPageLoaded)
        web()->run(getAttrib<WebDHtmlEditAttrib>()->isEditMode() ? "showToolbar()" : "hideToolbar()");
}

// The login is for the app server alone: the text may name any other server.
void WebDHtmlEdit::applyLogin() const
{
    if (web() && m_userId)
        web()->setLogin(QUrl(serverUri()), *m_userId, m_password);
}

// The text

bool WebDHtmlEdit::showsStoredValue() const
{
    return web() && m_shown == Touch::getContentString(false);
}

void WebDHtmlEdit::showStoredValue()
{
    if (!web() || !m_bPageLoaded || showsStoredValue())
        return;
    m_shown = Touch::getContentString(false);
    QString html = m_sources.forPage(*m_shown, serverUri());
    getAttrib<WebDHtmlEditAttrib>()->setHtmlBody(html);
    html.replace("\r\n", " ").replace(u'\n', u' ');
    ++m_nHandOvers;
    web()->run("setEditor_Html('" + PageTemplate::scriptText(html) + "')",
               [this, page = control()](const QVariant &, const QString &) {
                   if (page->parentView())
                       --m_nHandOvers;
               });
}

QString WebDHtmlEdit::getBodyInnerHTML() const
{
    const QVariant html = showsStoredValue() ? web()->read("getEditor_Html()") : QVariant();
    return html.typeId() == QMetaType::QString ? html.toString() : Touch::getContentString(false);
}

void WebDHtmlEdit::receive(const QString &name, const QVariant &body)
{
    if (name == "imageUpload" || name == "videoUpload") {
        VxLog::info("[WebDHtmlEdit] didReceiveScriptMessage : " + name);
        pick(name == "videoUpload" ? plat::Cameras::Films : plat::Cameras::Library);
        return;
    }
    if (name == "edited" && m_nHandOvers == 0 && showsStoredValue()) {
        Touch::setContentString(body.toString(), true); // true: a save must not take the field for unchanged
        m_shown = Touch::getContentString(false);
    }
    if (isDBIO())
        setAutoSize(true); // also when a picture has come
    if (name == "edited" && getAttrib<WebDHtmlEditAttrib>()->isAutoSizable())
        showCursor();
}

// Files

void WebDHtmlEdit::pick(plat::Cameras::Source source)
{
    const auto done = [this, page = QPointer(control())](const plat::Cameras::Taken *taken) {
        if (taken && page && page->parentView())
            insert(*taken);
    };
    plat::service<plat::Cameras>().pick(source, source == plat::Cameras::Films, done);
}

void WebDHtmlEdit::insert(const plat::Cameras::Taken &taken)
{
    QFile file(taken.file);
    const auto *attrib = getAttrib<WebDHtmlEditAttrib>();
    if (!attrib || !file.open(QIODevice::ReadOnly))
        return;
    const qint64 size = taken.video ? file.size() : sizeAsPng(taken.image);
    const QString refusal = m_sources.refusal(getBodyInnerHTML(), size, attrib->limits());
    if (!refusal.isEmpty()) {
        VxAlertView::showSimpleAlertViewWithTitle("", refusal, plat::Bundle::text("OK"));
        return;
    }
    // The user may move his own file away.
    const QString copy =
        pathInApp(kGallery + QUuid::createUuid().toString(QUuid::Id128) + u'.' + QFileInfo(taken.file).suffix());
    const QByteArray bytes = file.readAll();
    if (!FileLib::makeFile(copy, bytes))
        return tellNotice("File not written");
    const QString source = m_sources.add(copy, bytes);
    if (taken.video)
        web()->run("videoUpload('" + source + "', 200, 200)");
    else
        call("setImage", source);
}

// Size

void WebDHtmlEdit::setAutoSize(bool grows)
{
    const auto *attrib = getAttrib<WebDHtmlEditAttrib>();
    if (!attrib || !attrib->isAutoSizable() || !web())
        return;
    if (!grows) {
        takeHeight(getRectangle().Height());
    } else if (m_bPageLoaded) {
        web()->run("getEditor_ScrollHeight()", [this, page = control()](const QVariant &height, const QString &) {
            if (page->parentView() && height.isValid() && height.toDouble() > -1)
                takeHeight(qMax<double>(height.toDouble(), getRectangle().Height()));
        });
    }
}

void WebDHtmlEdit::takeHeight(double height)
{
    plat::View *page = control();
    const double difference = height - page->frame().height();
    if (difference == 0)
        return;
    for (plat::View *view : {page, m_atomView.data()}) {
        if (view)
            view->setFrame({view->frame().topLeft(), QSizeF(page->frame().width(), height)});
    }
    growBy(*this, *m_pAttrib->oaBoundsStatus(), difference);
}

// A page that grows with its text does not scroll by itself.
void WebDHtmlEdit::showCursor()
{
    web()->run("lineOfCursor()", [page = control()](const QVariant &line, const QString &) {
        const QVariantList ends = line.toList();
        for (plat::View *outer = page->parentView(); outer && ends.size() == 2; outer = outer->parentView()) {
            auto *room = dynamic_cast<plat::ScrollView *>(outer);
            if (!room || !room->scrolls) // the user could not get back
                continue;
            const double top = page->map({0, ends[0].toDouble()}, room).y();
            const double bottom = page->map({0, ends[1].toDouble()}, room).y();
            room->reveal({room->offset().x(), top, 0, bottom - top});
        }
    });
}

// Scripts

ScriptResult WebDHtmlEdit::get_EditorProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<WebDHtmlEditAttrib>();
    if (id == kEditMode)
        value.setValueWithBool(attrib && attrib->isEditMode());
    else if (id == WebMemberId::Source)
        value.setValueWithString(m_sources.forPage(getContentString(false), serverUri()));
    else
        value.setValueWithString(getContentString(false));
    return ScriptResult::Done;
}

ScriptResult WebDHtmlEdit::set_EditorProperty(int id, const CVarArrayX &, const VariantX &value)
{
    if (id == MemberId::Value) {
        setContentString(value.toStringX(), true);
    } else if (auto *attrib = getAttrib<WebDHtmlEditAttrib>()) {
        attrib->setEditMode(value.toBool());
        applyEditMode();
    }
    return ScriptResult::Done;
}

ScriptResult WebDHtmlEdit::set_Cookie(int, const CVarArrayX &args, const VariantX &)
{
    if (args.argCount() < 2)
        return ScriptResult::BadArguments;
    const QString domain = args[1].toStringX();
    const QString cookie = args[2].toStringX();
    if (!web() || !cookie.contains(u'=')) // a cookie without name is none
        return ScriptResult::Done;
    for (const QString &host : plat::Net::addressesOf(domain) + QStringList{domain})
        web()->setCookie(cookie.toUtf8() + "; path=/", QUrl("http://" + host));
    return ScriptResult::Done;
}

ScriptResult WebDHtmlEdit::raw_Login(const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 3)
        return ScriptResult::BadArguments;
    m_userId = args[2].toStringX();
    m_password = args[3].toStringX();
    applyLogin();
    m_shown.reset(); // pictures that the server has refused are fetched again
    showStoredValue();
    return ScriptResult::Done;
}

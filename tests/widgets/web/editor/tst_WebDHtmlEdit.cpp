/*
 * Runs the HTML editor widget in a real form and watches it from three sides: the page inside its
 * web view, the widget's content and properties, and the servers and device it talks to. Most
 * tests build a form with withEditor, hand over a text with start, let the page settle and then
 * work through scripts, keys or touches. The main themes are that text survives loading and
 * redrawing, that one record leaves nothing behind in the next, and that picked files are uploaded
 * when the text is fetched or saved.
 */
#include "../WebForm.h"
#include "engine/data/RecordOperation.h"
#include "platform/controls/TextBox.h"
#include "platform/scroll/ScrollView.h"
#include "platform/view/HostView.h"
#include "samples/widgets/Inputs.h"
#include "support/AppServer.h"
#include "support/FileServer.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "widgets/input/InputClasses.h"
#include "widgets/web/WebClasses.h"
#include "widgets/web/editor/WebDHtmlEdit.h"
#include "widgets/web/editor/WebDHtmlEditAttrib.h"

#include <QInputMethodEvent>
#include <QTest>

class tst_WebDHtmlEdit : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerInputClasses();
        registerWebClasses();
    }
    void oldRecordsAreRead();
    void textIsNeverLost();
    void foreignTextDoesNoHarm();
    void pickedPictureIsUploaded();
    void pickedBeforeTheKey();
    void growsWithItsText();
    void typedLineStaysInSight();
    void tabKey();
    void nextRecordBeginsAnew();
    void composedLettersStayInTheirRecord();
    void cookieAndLoginReachTheServer();

private:
    // The editor may grow with its text, and BELOW is bound to move down with it. The tie to
    // POST.BODY is what lets a test save the text to a database.
    static sample::Form withEditor(int version = 101)
    {
        sample::Form form("Test");
        form.versions["__DHtmlEdit"] = version;
        auto &editor = form.add<sample::WebDHtmlEdit>("BODY", {0, 0, 480, 200});
        editor.attrib.picturePath = "posts";
        editor.attrib.autoSizable = true;
        editor.attrib.boundsStatus = {std::make_shared<sample::BoundsStatus>("BELOW", sample::BoundsStatus::MoveDown)};
        form.data.tie(editor, {"POST", "BODY", sample::InputScndAttrib::Text, 1000});
        form.add<sample::Action>("BELOW", {0, 220, 200, 50});
        return form;
    }
    // Returns without settling, so the page may still be loading; a test that calls run next has
    // to settle first, while read does so itself.
    static WebDHtmlEdit *start(WebForm &form, const QString &html)
    {
        auto *editor = form.find<WebDHtmlEdit>("BODY");
        editor->setRunmode();
        editor->setContentString(html, false);
        return editor;
    }
};

void tst_WebDHtmlEdit::oldRecordsAreRead()
{
    // The other tests use version 101, so these two cover the older layouts of the record.
    for (const int version : {99, 100}) {
        WebForm form(withEditor(version));
        // BELOW follows the editor in the form, so it's found only if the editor's record was read
        // to its proper end.
        QVERIFY(form.find<CAtom>("BELOW"));
        const auto *record = form.find<CAtom>("BODY")->getAttrib<WebDHtmlEditAttrib>();
        QCOMPARE(record->oaBoundsStatus()->nsArray().size(), 1);
        // A record without limits has to let files through: 5 MB are not refused.
        QCOMPARE(EditorSources().refusal("", 5'000'000, record->limits()), "");
    }
}

void tst_WebDHtmlEdit::textIsNeverLost()
{
    WebForm form(withEditor());
    // An apostrophe and a backslash would end or change a quoted script string if the text were
    // passed to the page without escaping, and the length would show any cut.
    const QString text = "it's a\\b " + QString(30'000, 'x');
    WebDHtmlEdit *editor = start(form, text);
    QCOMPARE(editor->getContentString(true), text); // the page has not loaded yet
    form.settle();
    form.run(editor, "takeCursor()");
    form.run(editor, "command('insertText', false, '!')");
    // The qualified call goes past the editor's override to the base class, whose copy must
    // already hold what was typed in the page.
    QCOMPARE(editor->Touch::getContentString(false).size(), editor->getContentString(true).size());
    QVERIFY(editor->Touch::getContentString(false).startsWith(text));
    QVERIFY(editor->Touch::getContentString(false).contains('!'));

    // The script keeps hold of the text node itself. Had the text been handed to the page again, a
    // new node would stand there and the old one would no longer be connected.
    form.run(editor, "mark = text.firstChild");
    editor->initControl();
    QCOMPARE(form.read(editor, "mark.isConnected"), true); // neither a new size nor drawing hands the text over again

    // The text is set through the base class, past the editor's own override, and the editor must
    // still give it back.
    editor->Touch::setContentString("next record", false);
    QCOMPARE(editor->getContentString(true), "next record");
    form.set(editor, 203, QString(""));
    QCOMPARE(form.read(editor, "getEditor_Html()"), "");
    // A text emptied through property 203 counts as missing input.
    QVERIFY(editor->isMissingInput());
}

void tst_WebDHtmlEdit::foreignTextDoesNoHarm()
{
    TestServer server;
    FileServer files(server);
    WebForm form(withEditor());
    form.appSetting->setServerUri(server.url());
    // The file is a real picture in the app's own folder, so a height of 0 below means that the
    // page was kept from showing it, not that it was broken.
    const QString secret = "file://" + form.putInApp("secret.png", form.picture());
    // The text tries several ways out at once: event handlers, a local picture, a refresh to
    // another page, a script in a frame that writes to its parent, and a link.
    WebDHtmlEdit *editor = start(form, "<img src=" + secret + " onerror='ran=1' onload='ran=1'><img src='" + secret +
                                           "'><meta http-equiv=refresh content='0;url=" + server.url("/away") +
                                           "'><iframe srcdoc='<script>parent.ran=1</script>'></iframe><a href='" +
                                           server.url("/link") + "'>link</a>");
    // "undefined" shows that neither a handler nor the frame's script has set ran.
    QCOMPARE(form.read(editor, "[typeof ran, document.images[0].naturalHeight].join()"), "undefined,0");
    // What the page doesn't show or run is still kept in the record's text.
    QVERIFY(editor->getContentString(true).contains(secret));
    // A local address that merely stands in the text doesn't cause an upload.
    QCOMPARE(files.names(), QStringList());
    QVERIFY(server.requests("/away").isEmpty());
    QCOMPARE(deviceCalls(), "");

    // With 816 off the editor is for reading, and a click on a link is passed to the device
    // instead of being loaded in the web view.
    form.set(editor, 816, false);
    form.run(editor, "document.links[0].click()");
    QVERIFY(deviceCalls().contains(server.url("/link")));
    QVERIFY(server.requests("/link").isEmpty());
}

void tst_WebDHtmlEdit::pickedPictureIsUploaded()
{
    TestServer server;
    FileServer files(server);
    WebForm form(withEditor());
    form.appSetting->setServerUri(server.url());
    // This is what the device hands over when the page asks for a picture; the space in the name
    // must do no harm on the way.
    feedDevice("pictures/a b.png", form.picture());
    WebDHtmlEdit *editor = start(form, "Look: ");
    form.settle();
    form.run(editor, "document.querySelector('[data-message=imageUpload]').click()");
    // The picture is shown from the device at once, before the server has seen it.
    QCOMPARE(form.read(editor, "document.images[0].naturalHeight"), 300);
    QVERIFY(!editor->isMissingInput());
    QCOMPARE(files.names(), QStringList());

    // Fetching property 203 is what uploads: there was no file on the server before this line and
    // there is one after it.
    const QString saved = form.get(editor, 203);
    QCOMPARE(files.names().size(), 1);
    const QString name = files.names()[0];
    QCOMPARE(files.file(name), form.picture());
    // The record holds the generated name behind a slash, while the server lists it without one.
    QVERIFY(saved.contains("\"../Download.do?ServiceName=WebDHtmlEditAtom&FileName=/" + name + '"'));
}

// The user enters the key last.
void tst_WebDHtmlEdit::pickedBeforeTheKey()
{
    sample::Form posts = withEditor();
    posts.dataSources = {"SHOP"};
    posts.data.tie(posts.add<sample::Input>("NO", {0, 300, 200, 50}),
                   {"POST", "NO", sample::InputScndAttrib::Int, 3, sample::InputScndAttrib::LoadField});
    // Event 96 writes "8" into the key field, which stands for the user's last entry before
    // saving.
    posts.processing.before(96).step<sample::WidgetStep>("NO", 203).input = "8";
    WebForm form(std::move(posts));
    AppServer server;
    FileServer files(server);
    server.serve(*form.appSetting, AppServer::Xml);
    server.run("CREATE TABLE POST (NO INTEGER, BODY TEXT)");
    form.document->initDbIndexToKeyArray();
    feedDevice("pictures/a.png", form.picture());
    WebDHtmlEdit *editor = start(form, "Look: ");
    form.settle();
    form.run(editor, "document.querySelector('[data-message=imageUpload]').click()");
    auto *number = form.find<CAtom>("NO");
    // The table is empty, so loading key 7 finds no record; that must not throw away the text and
    // picture entered so far.
    number->setContentString("7", true);
    form.document->DBIO(true, RecordOperation::Load, number, nullptr);
    form.document->processEvent(0, 96); // enters another one
    QCOMPARE(form.read(editor, "document.images[0].naturalHeight"), 300);
    // Neither the failed load nor the change of key uploads the picture; that waits for the save.
    QCOMPARE(files.names(), QStringList());
    // A result of -1 means that saving failed.
    QVERIFY(form.document->DBIO(false, RecordOperation::SaveAndKeep, nullptr, nullptr) != -1);
    QCOMPARE(files.names().size(), 1);
    // The text lands under the key entered last, with the name of the uploaded file instead of its
    // place on the device.
    QVERIFY(server.value("SELECT BODY FROM POST WHERE NO = 8").contains(files.names().value(0)));
}

void tst_WebDHtmlEdit::growsWithItsText()
{
    WebForm form(withEditor());
    WebDHtmlEdit *editor = start(form, "<div style='height: 500px'></div>");
    const plat::View *own = editor->getAtomView();
    const plat::View *below = form.find<CAtom>("BELOW")->getAtomView();
    // Both are measured before the page settles, while the editor still has its designed height.
    const double designed = own->frame().height();
    const double gap = below->frame().top() - designed;
    form.settle();
    // Drawing again must neither undo the growth nor add to it.
    editor->refresh();
    form.settle();
    // This makes 560: a toolbar of 44, the content of 500 and a margin of 8 above and below.
    QCOMPARE(own->frame().height(), 44 + 500 + 2 * 8); // with the toolbar and the margins
    QCOMPARE(below->frame().top(), own->frame().height() + gap);
    // The form can be scrolled by exactly as much as the editor has grown.
    QCOMPARE(form.screen.contentHeight(), own->frame().height() - designed); // else BELOW can't be reached
    // An empty text brings back the designed height, not a smaller one, and BELOW moves up again
    // with the same gap.
    editor->clearContent(false, false);
    form.settle();
    QCOMPARE(own->frame().height(), designed);
    QCOMPARE(below->frame().top(), designed + gap);
}

void tst_WebDHtmlEdit::typedLineStaysInSight()
{
    WebForm form(withEditor());
    // The view shows 300 of 5000, so twenty paragraphs are enough to push the cursor out of sight.
    form.screen.scroll = form.bench.screen().add<plat::ScrollView>(QRectF(0, 0, 390, 300));
    form.screen.scroll->setContent({390, 5000});
    WebDHtmlEdit *editor = start(form, "");
    form.screen.scroll->insert(editor->getAtomView());
    form.settle();
    form.run(editor, "takeCursor()");
    for (int line = 0; line < 20; ++line)
        form.run(editor, "command('insertParagraph')");
    const double bottom = form.read(editor, "lineOfCursor()[1]").toDouble();
    QVERIFY(bottom > 300);
    // The view has scrolled just far enough for the line with the cursor to end at its lower edge.
    QCOMPARE(form.screen.scroll->bounds().bottom(), bottom);

    form.screen.scroll->setOffset({0, 0});
    form.screen.scroll->scrolls = false; // the user could not get back to what lies above
    form.run(editor, "command('insertParagraph')");
    QCOMPARE(form.screen.scroll->offset().y(), 0);
}

void tst_WebDHtmlEdit::tabKey()
{
    WebForm form(withEditor());
    WebDHtmlEdit *editor = start(form, "");
    form.settle();
    // While the text can be changed, the editor takes the keyboard and a tab is a character like
    // any other.
    QVERIFY(editor->becomeFirstResponder());
    form.settle();
    form.bench.type("a\tb");
    QCOMPARE(form.read(editor, "getEditor_Text()"), "a\tb");
    form.set(editor, 816, false);
    QVERIFY(!editor->becomeFirstResponder()); // for reading only
    editor->setContentString("<a href='/1'>one</a> <a href='/2'>two</a>", false);
    form.run(editor, "document.links[0].focus()");
    // In a text for reading, the tab moves from link to link as in an ordinary page.
    form.bench.type("\t");
    QCOMPARE(form.read(editor, "document.activeElement.innerText"), "two");
}

void tst_WebDHtmlEdit::nextRecordBeginsAnew()
{
    WebForm form(withEditor());
    WebDHtmlEdit *editor = start(form, "");
    form.settle();
    form.run(editor, "takeCursor(); command('bold'); command('insertText', false, 'old')");
    // One button of the toolbar is lit, for bold; the next record must not inherit it.
    QCOMPARE(form.read(editor, "document.querySelectorAll('.on').length"), 1);
    // This leaves a step that redo could bring back, so that the redo below has something to get
    // wrong.
    form.run(editor, "command('undo')");
    editor->setContentString("new", false);
    QCOMPARE(form.read(editor, "document.querySelectorAll('.on').length"), 0);
    // The history belongs to the old record: if it survived, redo would put "old" into the new
    // text.
    form.run(editor, "takeCursor(); command('redo')");
    QCOMPARE(form.read(editor, "getEditor_Html()"), "new");
}

void tst_WebDHtmlEdit::composedLettersStayInTheirRecord()
{
    WebForm form(withEditor());
    WebDHtmlEdit *editor = start(form, "");
    form.settle();
    const auto compose = [&] {
        QVERIFY(editor->becomeFirstResponder());
        form.settle();
        // The letter is only a preview here, with no commit, as when an input method is still
        // composing a syllable.
        QInputMethodEvent event("나", {});
        QCoreApplication::sendEvent(plat::HostView::keyReceiver(), &event);
        form.settle();
        plat::TextBox::leaveAll(nullptr); // as a tap on another widget does
        form.settle();
    };
    // The touch comes before reading because the page might bring back a letter from an unfinished
    // composition only then.
    const auto textAfterTouch = [&] {
        form.bench.tap(viewIn<plat::WebView>(editor->getAtomView()), {100, 100});
        return form.read(editor, "getEditor_Text()");
    };
    compose();
    // Leaving the editor keeps the letter although the input method never committed it.
    QCOMPARE(textAfterTouch(), "나");
    compose();
    // The second letter belongs to the text that is replaced here, so it must not turn up in the
    // next one.
    editor->setContentString("next", false);
    QCOMPARE(textAfterTouch(), "next");
}

void tst_WebDHtmlEdit::cookieAndLoginReachTheServer()
{
    TestServer server;
    // The server asks for a login first, so the picture can load only if the web view answers with
    // the name and password given by action 817.
    server.on("/ups/a.png", [picture = WebForm::picture()](const TestServer::Request &request) {
        if (request.header("Authorization").isEmpty())
            return TestServer::Reply::failure(401).with("WWW-Authenticate", "Basic realm=\"staff\"");
        return TestServer::Reply(picture, "image/png");
    });
    server.on("/look", "<p>");
    WebForm form(withEditor());
    form.appSetting->setServerUri(server.url());
    WebDHtmlEdit *editor = start(form, "");
    // The cookie's value has an equals sign of its own, so splitting at each one would lose the
    // end.
    editor->setProperty(793, CVarArrayX::arguments({QString("localhost"), QString("id=a=b")}), 0);
    form.act(editor, 817, {0, QString("kim"), QString("pass")});
    // The login is set before this text makes the page ask for the picture, which lies under /ups
    // on the server.
    form.set(editor, 203, QString("<img src='../a.png'>"));
    QTRY_COMPARE_WITH_TIMEOUT(form.read(editor, "document.images[0].naturalHeight"), 300, kPatience);

    sample::WebIFrame page;
    page.rect = {0, 400, 100, 100};
    // The cookie was set for "localhost", yet it must also go along to this form of the address,
    // and from another widget than the one that set it.
    page.attrib.htmlPath = server.url("/look"); // by the host's number
    form.add<CAtom>(page)->directExecute();
    form.settle();
    QCOMPARE(server.requests("/look").last().header("Cookie"), "id=a=b");
}

static const TestCase s_case = testCase<tst_WebDHtmlEdit>();
#include "tst_WebDHtmlEdit.moc"

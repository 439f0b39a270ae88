/*
 * Drives two chat widgets on one form against a test server. Chat sets everything up: it stores
 * users and rooms at the server, acts through script calls or taps, and lets pending requests
 * finish by settle(). The tests then compare the texts in sight or the paths written to the
 * server. Failures are staged by stopping the server or by giving an address another answer, and
 * stepping the bench lets the time pass until the widgets try again.
 */
#include "engine/roles/ScriptParts.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"
#include "platform/screen/Covering.h"
#include "platform/screen/Keys.h"
#include "samples/widgets/Chats.h"
#include "support/ChatServer.h"
#include "support/DeviceFiles.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/ViewsIn.h"
#include "widgets/chat/ChatClasses.h"
#include "widgets/chat/LumoMessenger.h"
#include "widgets/chat/service/ChatAccount.h"

#include <QTest>

namespace {

// Counts from 09:00 on a fixed day: stamp(5) is 09:05 and stamp(-1) is 08:59, which serves as a
// time before the first message.
QString stamp(int minute, int second = 0)
{
    return QDateTime({2024, 5, 14}, {9, 0}).addSecs(minute * 60 + second).toString("yyyy-MM-dd HH:mm:ss.zzz");
}

// A text message. For a photo the tests set "image" to "TRUE" and pass the picture's address as
// the text.
QJsonObject message(const QString &user, const QString &text, const QString &time)
{
    return {{"image", "FALSE"}, {"message", text}, {"timeStamp", time}, {"userName", user}};
}

sample::Form twoChats()
{
    sample::Form form("Chat");
    auto &first = form.add<sample::LumoMessenger>("ANN", {0, 0, 380, 380}).attrib;
    // The quotes must go and the ampersand must be encoded before this enters an address;
    // signsInOnceAndRenews expects a%26b.
    first.projectId = "\"a&b\"";
    first.productCode = "bread";
    form.add<sample::LumoMessenger>("BOB", {0, 390, 380, 380});
    // The handlers append to one variable, so it holds everything heard since the form was opened,
    // in order.
    form.script.text = R"(
        var heard = "";
        on ANN.1537(exists) { if (exists) { heard = heard & "yes;"; } else { heard = heard & "no;"; } }
        on ANN.1538() { heard = heard & "made;"; }
        on ANN.1539(reason) { heard = heard & reason; }
    )";
    return form;
}

// Two chat widgets on one form, and a server that knows the users "ann" and "bob".
struct Chat
{
    // The form is built with the members but opened only here, after the bundle holds the server's
    // settings and both users are stored. Opened earlier, the widgets would start without them.
    Chat()
    {
        const auto settings = server.settings();
        for (const auto &[key, value] : settings.asKeyValueRange())
            plat::Bundle::setProperty(key, value);
        server.put("users/ann", QJsonObject{{"userName", "Ann"}, {"profileImg", ""}});
        server.put("users/bob", QJsonObject{{"userName", "Bob"}, {"profileImg", ""}});
        form.open();
    }
    // Lets requests under way come to an end while the form and the server still exist.
    ~Chat() { settle(); }

    // One answer often leads to the next request, for instance from a list of rooms to each room,
    // so a single round wouldn't be enough.
    void settle()
    {
        for (int round = 0; round < 4; ++round) {
            form.bench.step(0.05);
            form.bench.settle();
        }
    }
    // Stores a room of Bob and Ann under the key -7. Names, ids and pictures are lists separated
    // by "@" in the same order, so a bare "@" means two empty pictures. The visit is kept under
    // the user's name, not the id.
    void storeRoom(const QString &lastDate, const QString &annsVisit)
    {
        server.put("userRooms", QJsonObject{{"ann", QJsonObject{{"bob", "-7"}}}, {"bob", QJsonObject{{"ann", "-7"}}}});
        server.put("rooms/-7", QJsonObject{{"roomUserList", "Bob@Ann"},
                                           {"roomUserID", "bob@ann"},
                                           {"profileImg", "@"},
                                           {"lastDate", lastDate},
                                           {"lastVisit_Ann", annsVisit}});
    }
    // Runs a script action and returns all that was heard so far, not just the answer to this
    // call.
    QString call(int action, const QString &sender, const QString &receiver)
    {
        VariantX none;
        ann->action(action, CVarArrayX::arguments({sender, receiver}), none);
        settle();
        return form.value("heard");
    }
    void list(LumoMessenger *widget, const QString &user)
    {
        widget->setProperty(849, {}, user);
        settle();
    }
    // Taps the first cell found, so the user must have a room, and the wanted one must be on top.
    void enter(LumoMessenger *widget, const QString &user)
    {
        list(widget, user);
        form.bench.tap(viewIn<plat::Cell>(widget->getAtomView()));
        settle();
    }
    void press(LumoMessenger *widget, const QString &title)
    {
        form.bench.tap(buttonIn(widget->getAtomView(), title));
        settle();
    }
    void say(LumoMessenger *widget, const QString &text)
    {
        viewIn<plat::TextBox>(widget->getAtomView())->setText(text);
        press(widget, "전송");
    }
    // The texts of a chat widget, from top to bottom.
    QStringList texts(LumoMessenger *widget)
    {
        // Callers needn't settle before they ask for texts.
        settle();
        QList<plat::Label *> labels = viewsIn<plat::Label>(widget->getAtomView());
        // Labels that are empty or scrolled out of sight are left out, so a test sees what a user
        // sees.
        labels.removeIf([](plat::Label *label) { return label->text().isEmpty() || !plat::isInSight(*label); });
        // The sort is stable, so labels at the same height keep the order of their views.
        std::ranges::stable_sort(labels, {}, [](plat::Label *label) { return label->map({0, 0}, nullptr).y(); });
        QStringList all;
        for (const plat::Label *label : std::as_const(labels))
            all << label->text();
        return all;
    }

    // Declared before the form and so destroyed after it: the widgets have a server to talk to
    // until they are gone.
    ChatServer server;
    TestForm form{twoChats()};
    LumoMessenger *ann = form.find<LumoMessenger>("ANN");
    LumoMessenger *bob = form.find<LumoMessenger>("BOB");
};

} // namespace

class tst_LumoMessenger : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerChatClasses(); }
    void signsInOnceAndRenews();
    void registersUsers();
    void checksAndCreatesARoom();
    void creationFails_data();
    void creationFails();
    void listsRooms();
    void twoUsersTalk();
    void opensAtTheReadingPosition_data();
    void opensAtTheReadingPosition();
    void groupsAndGrows();
    void theFormIsLiftedWhileTheUserTypes();
    void nothingIsLostWhileTheServerIsAway();
    void unreadableRoomKeepsItsRow();
    void openRoomOutlastsItsUser();
    void roomsComeWhenTheNetworkIsBack();
    void messageWaitsForTheSignIn_data();
    void messageWaitsForTheSignIn();
    void messageWaitsWhileAProxyAnswers();
    void photoIsSentAlsoWhenTheFormHasClosed();
    void photoWaitsForTheSignIn();
    void timeShowsBesideAPhoto();
    void picturesComeWithoutASession();
};

// Both widgets share one sign-in, and a token that is refused later is renewed behind the script's
// back: the question is answered all the same.
void tst_LumoMessenger::signsInOnceAndRenews()
{
    Chat chat;
    QCOMPARE(chat.call(853, "ann", "bob"), "no;");
    const auto asked = chat.server.requests("/firebaseauth.do");
    QCOMPARE(asked.size(), 1);
    // The device id varies, so just its form is checked, 32 hexadecimal digits.
    const QRegularExpression query("\\?uid=[0-9a-f]{32}&productcode=bread&projectid=a%26b&countrycode=kr$");
    QVERIFY2(query.match(asked[0].address).hasMatch(), asked[0].address);

    chat.server.revokeToken();
    QCOMPARE(chat.call(853, "ann", "bob"), "no;no;");
    QCOMPARE(chat.server.requests("/v1/token").size(), 1);
}

// Of the five calls only the last may write. An empty id or name is refused, and so is an id with
// a slash, which would lead to another place in the database.
void tst_LumoMessenger::registersUsers()
{
    Chat chat;
    const auto &add = ScriptParts::instance().addChatUser;
    add("", "Nobody", {});
    add("cy", "", {});
    add("../rooms", "Thief", "picture");
    add("a/b", "Thief", {});
    // A blank and a question mark are allowed in an id, but have to be encoded in the picture's
    // address: "c y?" becomes c%20y%3F.
    add("c y?", "Cy", "picture");
    chat.settle();
    QCOMPARE(chat.server.written(),
             (QStringList{"users/c y?/profileImg", "users/c y?/userName", "users/c y?/UUIDHash"}));
    QCOMPARE(chat.server.at("users/c y?/profileImg").toString(),
             chat.server.url("/v0/b/pictures/o/profile%2Fc%20y%3F.jpg?alt=media&token=t-1"));
    // The refused user with a picture must not have caused an upload either.
    QCOMPARE(chat.server.requests("/v0/b/pictures/o").size(), 1);
}

void tst_LumoMessenger::checksAndCreatesARoom()
{
    Chat chat;
    VariantX none;
    // One name is too few to look for a room.
    QCOMPARE(chat.ann->action(5, CVarArrayX::arguments({QString("ann")}), none), ScriptResult::NoRecord);
    QCOMPARE(chat.call(854, "ann", "bob"), "made;");
    // The widget chooses the room's key itself, so the test reads it from the server.
    const QString room = "rooms/" + chat.server.at("userRooms/ann/bob").toString() + '/';
    // The order counts as well: first the references of both users, then the fields of the room.
    QCOMPARE(chat.server.written(),
             (QStringList{"userRooms/ann/bob", "userRooms/bob/ann", room + "roomUserList", room + "roomUserID",
                          room + "profileImg", room + "lastDate", room + "lastVisit_Ann", room + "lastVisit_Bob"}));
    QCOMPARE(chat.server.at(room + "roomUserList").toString(), "Ann@Bob");
    // Asked from Bob's side, the same room must be found.
    QCOMPARE(chat.call(4, "bob", "ann"), "made;yes;");
    QCOMPARE(chat.call(853, "ann", ""), "made;yes;no;"); // not all rooms of Ann
}

// The user "blank" has a record without a name, "nobody" has no record at all. The first leads to
// a message that says whose data are missing, the second to silence.
void tst_LumoMessenger::creationFails_data()
{
    QTest::addColumn<QString>("sender");
    QTest::addColumn<QString>("receiver");
    QTest::addColumn<QString>("heard");
    QTest::newRow("no names") << "blank"
                              << "blank"
                              << "송/수신자의 정보가 없습니다.";
    QTest::newRow("no sender's name") << "blank"
                                      << "bob"
                                      << "송신자의 정보가 없습니다.";
    QTest::newRow("no receiver's name") << "ann"
                                        << "blank"
                                        << "수신자의 정보가 없습니다.";
    QTest::newRow("an unknown user ends it quietly") << "ann"
                                                     << "nobody"
                                                     << "";
}

void tst_LumoMessenger::creationFails()
{
    QFETCH(QString, sender);
    QFETCH(QString, receiver);
    Chat chat;
    // Storing just a picture makes the user exist without a name.
    chat.server.put("users/blank/profileImg", "");
    QTEST(chat.call(854, sender, receiver), "heard");
    // A failed creation must not leave half a room behind.
    QCOMPARE(chat.server.written(), QStringList());
}

// Rooms are listed with the latest first. Bob's was visited at 09:06, after its last message at
// 09:05, so it shows no sign of news, whereas the other has no visit and does.
void tst_LumoMessenger::listsRooms()
{
    Chat chat;
    chat.storeRoom(stamp(5), stamp(6));
    // This room has a date but no users, so it gets no row.
    chat.server.put("userRooms/ann/broken", "8");
    chat.server.put("rooms/8/lastDate", stamp(1));
    chat.server.put("userRooms/ann/twin", "9");
    // The other user is called Ann too. Only the ids tell the two apart, and the row must still
    // bear the other one's name.
    chat.server.put("rooms/9",
                    QJsonObject{{"roomUserList", "Ann@Ann"}, {"roomUserID", "ann@twin"}, {"lastDate", stamp(2)}});
    chat.ann->setProperty(849, {}, QString("bob")); // its answers come too late
    chat.list(chat.ann, "ann");
    // An empty user leaves the list as it is.
    chat.list(chat.ann, "");
    QCOMPARE(chat.texts(chat.ann),
             (QStringList{"채팅", "Bob", "2024-05-14 09:05:00", "Ann", "2024-05-14 09:02:00", "새 메시지 도착"}));
}

// Follows one talk from both sides, through sending, reading, answering and leaving.
void tst_LumoMessenger::twoUsersTalk()
{
    Chat chat;
    chat.storeRoom(stamp(0), "");
    chat.enter(chat.ann, "ann");
    // An empty text isn't sent, which is why the server has a single message below.
    chat.say(chat.ann, "");
    chat.say(chat.ann, "Rye?");
    // The "1" beside a message says that the other one hasn't read it yet; it must vanish once Bob
    // has opened the room.
    QVERIFY(chat.texts(chat.ann).contains("1"));
    QCOMPARE(chat.server.at("message/-7").toObject().size(), 1);

    chat.enter(chat.bob, "bob");
    QVERIFY(chat.texts(chat.bob).contains("Rye?"));
    QTRY_VERIFY_WITH_TIMEOUT(!chat.texts(chat.ann).contains("1"), kPatience);
    chat.say(chat.bob, "Sold out");
    // Messages reach Ann by a stream, so the test waits for them. Exactly one is expected: neither
    // widget may show a message twice.
    QTRY_COMPARE_WITH_TIMEOUT(chat.texts(chat.ann).count("Sold out"), 1, kPatience);
    QCOMPARE(chat.texts(chat.bob).count("Sold out"), 1);

    // The button without a title leads back to the list of rooms.
    chat.press(chat.ann, "");
    const QStringList list = chat.texts(chat.ann);
    QCOMPARE(list.first(), "채팅");
    QCOMPARE(list.last(), "Sold out");
    // Ann's stream has to end when she leaves the room; the one that remains is Bob's.
    QTRY_COMPARE_WITH_TIMEOUT(chat.server.streams("/db/message/-7.json"), 1, kPatience);
}

// The room holds m0 to m39, one for each minute. With a visit at minute 20 the view stops at m20
// and stays there when m40 arrives. In the other cases it opens at the end and follows the news.
void tst_LumoMessenger::opensAtTheReadingPosition_data()
{
    QTest::addColumn<QString>("visit");
    QTest::addColumn<QString>("lastDate");
    QTest::addColumn<QString>("lowest");
    QTest::addColumn<QString>("lowestAfterNews");
    QTest::newRow("the first unread one, and news don't move it") << stamp(20) << stamp(39) << "m20"
                                                                  << "m20";
    QTest::newRow("all are read") << stamp(50) << stamp(39) << "m39"
                                  << "m40";
    QTest::newRow("none is read") << stamp(-1) << stamp(39) << "m39"
                                  << "m40";
    QTest::newRow("no message bears the room's date") << "" << stamp(-5) << "m39"
                                                      << "m40";
}

void tst_LumoMessenger::opensAtTheReadingPosition()
{
    QFETCH(QString, visit);
    QFETCH(QString, lastDate);
    Chat chat;
    chat.storeRoom(lastDate, visit);
    const auto store = [&](int n) {
        // Adding 100 keeps the keys at three digits, so they sort like the times; otherwise k10
        // would come before k2.
        chat.server.put(QString("message/-7/k%1").arg(100 + n), message("Bob", QString("m%1").arg(n), stamp(n)));
    };
    const auto lowest = [&] { return chat.texts(chat.ann).filter(QRegularExpression("^m")).last(); };
    for (int n = 0; n < 40; ++n)
        store(n);
    chat.enter(chat.ann, "ann");
    QTEST(lowest(), "lowest");
    QCOMPARE(chat.server.written(), QStringList{"rooms/-7/lastVisit_Ann"});
    store(40);
    // The comma settles anew at each try. The second write is the visit renewed by m40, so the
    // news has arrived before the position is compared.
    QTRY_COMPARE_WITH_TIMEOUT((chat.settle(), chat.server.written().size()), 2, kPatience);
    QTEST(lowest(), "lowestAfterNews");
}

void tst_LumoMessenger::groupsAndGrows()
{
    Chat chat;
    // Only 24 characters, but Korean ones are wide: a size estimated from the number of letters
    // would be too small.
    const QString wide = QString("가나다 ").repeated(6); // a short text by its letters
    chat.storeRoom(stamp(1), "");
    chat.server.put("message/-7", QJsonObject{{"a", message("Bob", "one", stamp(0))},
                                              {"b", message("Bob", "two", stamp(0, 30))},
                                              {"c", message("Bob", wide, stamp(1))}});
    chat.enter(chat.ann, "ann");
    // "one" and "two" were sent within the same minute and share a name and a time; the next
    // minute starts a new group. The first "Bob" is the title of the room.
    QCOMPARE(chat.texts(chat.ann),
             (QStringList{"Bob", "Bob", "one", "two", "오전 09:00", "Bob", wide, "오전 09:01", "+", "전송"}));
    for (plat::Cell *cell : viewsIn<plat::Cell>(chat.ann->getAtomView())) {
        for (plat::Label *label : viewsIn<plat::Label>(cell)) {
            if (label->text() != wide)
                continue;
            // The label must be high enough for its wrapped text, and the cell must enclose the
            // label.
            QVERIFY(label->textSize(label->bounds().width()).height() <= label->bounds().height());
            QVERIFY(cell->bounds().contains(label->map(label->bounds().bottomRight(), cell)));
        }
    }
}

void tst_LumoMessenger::theFormIsLiftedWhileTheUserTypes()
{
    Chat chat;
    chat.storeRoom(stamp(0), "");
    chat.enter(chat.ann, "ann");
    plat::TextBox *input = viewIn<plat::TextBox>(chat.ann->getAtomView());
    // Three ways to stop typing: a tap on the messages, sending, and leaving the box. Each must
    // lower the form again.
    const std::function<void()> endings[] = {
        [&] { chat.form.bench.tap(viewIn<plat::Table>(chat.ann->getAtomView())); },
        [&] { chat.press(chat.ann, "전송"); },
        [&] { input->leave(); },
    };
    for (const auto &end : endings) {
        chat.form.bench.tap(input);
        chat.form.bench.step(1);
        // 380 is the lower edge of ANN, the part that has to stay visible above the keyboard.
        QCOMPARE(chat.form.screen.visibleBottom, 380);
        end();
        chat.form.bench.step(1);
        QVERIFY(!plat::TextBox::focused());
        QCOMPARE(chat.form.screen.visibleBottom, 0);
    }
}

// One message is written and another arrives while the server can't be reached. Afterwards both
// must be there, and the own one just once in spite of the repeated attempt.
void tst_LumoMessenger::nothingIsLostWhileTheServerIsAway()
{
    Chat chat;
    chat.storeRoom(stamp(0), "");
    chat.enter(chat.ann, "ann");
    chat.server.die();
    chat.say(chat.ann, "Hello?");
    chat.server.put("message/-7/z", message("Bob", "Here", stamp(9)));
    chat.server.revive();
    chat.form.bench.step(4);
    QTRY_VERIFY_WITH_TIMEOUT(chat.texts(chat.ann).contains("Here"), kPatience);
    QCOMPARE(chat.texts(chat.ann).count("Hello?"), 1);
}

// The messages are refused, but the room's entry in the list is still known. Going back must show
// it with its last message.
void tst_LumoMessenger::unreadableRoomKeepsItsRow()
{
    Chat chat;
    chat.storeRoom(stamp(0), "");
    chat.server.put("rooms/-7/lastMessage", "Rye?");
    chat.server.on("/db/message/*", TestServer::Reply::failure(403));
    chat.enter(chat.ann, "ann");
    plat::pressBackKey();
    QVERIFY(chat.texts(chat.ann).contains("Rye?"));
}

// The open room still belongs to Ann, so a message that arrives now must be noted as her visit and
// not as Bob's.
void tst_LumoMessenger::openRoomOutlastsItsUser()
{
    Chat chat;
    chat.storeRoom(stamp(0), "");
    chat.enter(chat.ann, "ann");
    chat.list(chat.ann, "bob"); // the script has another user log in
    chat.server.put("message/-7/z", message("Bob", "Here", stamp(9)));
    QTRY_COMPARE_WITH_TIMEOUT((chat.settle(), chat.server.written()), QStringList{"rooms/-7/lastVisit_Ann"}, kPatience);
}

// The first sign-in fails because the server is away. The list must fill by itself later, without
// another call by the script.
void tst_LumoMessenger::roomsComeWhenTheNetworkIsBack()
{
    Chat chat;
    chat.storeRoom(stamp(0), "");
    chat.server.die(); // before the device has signed in
    chat.list(chat.ann, "ann");
    chat.server.revive();
    chat.form.bench.step(4);
    QVERIFY(chat.texts(chat.ann).contains("Bob"));
}

void tst_LumoMessenger::messageWaitsForTheSignIn_data()
{
    QTest::addColumn<int>("status");
    // 0 stands for a dropped connection, any other number for an answer with that status.
    QTest::newRow("a bad network") << 0;
    QTest::newRow("the service has forgotten the device") << 400;
}

void tst_LumoMessenger::messageWaitsForTheSignIn()
{
    QFETCH(int, status);
    Chat chat;
    chat.storeRoom(stamp(0), "");
    chat.enter(chat.ann, "ann");
    // Shared, because the handler keeps a copy of its own. From 3 it counts down to 2, 1 and 0, so
    // three requests fail and the fourth gets a token.
    const auto failuresLeft = std::make_shared<int>(3);
    chat.server.on("/v1/token", [=](const TestServer::Request &) -> TestServer::Reply {
        if (--*failuresLeft >= 0)
            return status ? TestServer::Reply::failure(status) : TestServer::Reply::fault(TestServer::Reply::Dropped);
        return QJsonObject{{"id_token", "secret-id-1"}, {"refresh_token", "secret-refresh"}, {"expires_in", "3600"}};
    });
    // Makes the token useless, so the message can't go out before a new one has been fetched.
    chat.server.revokeToken();
    chat.say(chat.ann, "Hello?");
    if (status)
        chat.ann->setRunmode(); // signs in, as when the form opens again
    for (int i = 0; i < 3; ++i) {
        chat.form.bench.step(4);
        chat.settle();
    }
    // Sent after all, and not once for each attempt.
    QCOMPARE(chat.server.at("message/-7").toObject().size(), 1);
}

// A 502 comes from something between the app and the database, so it must not count as a final
// refusal.
void tst_LumoMessenger::messageWaitsWhileAProxyAnswers()
{
    Chat chat;
    chat.storeRoom(stamp(0), "");
    chat.enter(chat.ann, "ann");
    chat.server.on("/db/message/*", TestServer::Reply::failure(502));
    chat.say(chat.ann, "Hello?");
    // This answer accepts the message without storing it, so the test looks at what was written
    // and not at what is stored. Clearing the record of requests leaves just the repeated attempt.
    chat.server.on("/db/message/*", "null");
    chat.server.forget();
    chat.form.bench.step(4);
    chat.settle();
    QVERIFY(chat.server.written().value(0).startsWith("message/-7/"));
    QCOMPARE(chat.server.at("rooms/-7/lastMessage").toString(), "Hello?");
}

// The upload fails at first and the form is closed before it is repeated. The photo must be sent
// nevertheless, so the sending can't depend on the widget.
void tst_LumoMessenger::photoIsSentAlsoWhenTheFormHasClosed()
{
    Chat chat;
    chat.storeRoom(stamp(0), "");
    chat.enter(chat.ann, "ann");
    feedDevice("pictures/loaf.png", plat::png(QImage(30, 20, QImage::Format_RGB32)));
    chat.server.on("/v0/b/pictures/o", TestServer::Reply::fault(TestServer::Reply::Dropped));
    chat.press(chat.ann, "+");
    // From here on the test asks the server alone.
    chat.form.document.reset();
    chat.server.on("/v0/b/pictures/o", QJsonObject{{"downloadTokens", "t-1"}});
    chat.form.bench.step(4);
    chat.settle();
    QCOMPARE(chat.server.at("message/-7").toObject().size(), 1);
}

void tst_LumoMessenger::photoWaitsForTheSignIn()
{
    Chat chat;
    chat.storeRoom(stamp(0), "");
    chat.enter(chat.ann, "ann");
    feedDevice("pictures/loaf.png", plat::png(QImage(30, 20, QImage::Format_RGB32)));
    const auto hasFailed = std::make_shared<bool>(false);
    chat.server.on("/v1/token", [=](const TestServer::Request &) -> TestServer::Reply {
        // The exchange returns the old value, so just the first request is dropped.
        if (!std::exchange(*hasFailed, true))
            return TestServer::Reply::fault(TestServer::Reply::Dropped);
        return QJsonObject{{"id_token", "secret-id-1"}, {"refresh_token", "secret-refresh"}, {"expires_in", "3600"}};
    });
    chat.server.revokeToken();
    ChatAccount::instance().expire(); // an hour has gone by
    chat.press(chat.ann, "+");
    chat.form.bench.step(4);
    chat.settle();
    // Without this the test could pass although the failure never took place.
    QVERIFY(*hasFailed);
    QCOMPARE(chat.server.at("message/-7").toObject().size(), 1);
}

// The photo is 300 wide in a widget of 380. It must leave room for the time, which would otherwise
// lie outside the cell.
void tst_LumoMessenger::timeShowsBesideAPhoto()
{
    Chat chat;
    chat.storeRoom(stamp(0), "");
    chat.server.on("/loaf.png", TestServer::Reply(plat::png(QImage(300, 200, QImage::Format_RGB32)), "image/png"));
    QJsonObject photo = message("Bob", chat.server.url("/loaf.png"), stamp(0));
    photo["image"] = "TRUE";
    chat.server.put("message/-7/a", photo);
    chat.enter(chat.ann, "ann");
    const plat::Cell *cell = viewsIn<plat::Cell>(chat.ann->getAtomView()).last(); // the first is that of the room
    const plat::Label *time = labelIn(cell, "오전 09:00");
    QVERIFY(time);
    QVERIFY(time->frame().right() <= cell->bounds().width());
}

// Another user could else have this one order something at the app's own server.
void tst_LumoMessenger::picturesComeWithoutASession()
{
    Chat chat;
    const TestServer::Reply picture(plat::png(QImage(30, 20, QImage::Format_RGB32)), "image/png");
    chat.server.on("/login", TestServer::Reply("").with("Set-Cookie", "session=1"));
    chat.server.on("/profile.png", picture);
    chat.server.on("/photo.png", picture);
    // Sent first, so the app holds a session cookie by the time the pictures are fetched.
    plat::Net::send({.url = chat.server.url("/login")});
    chat.storeRoom(stamp(0), "");
    const QString profile = chat.server.url("/profile.png");
    // Both users have the same picture, yet it is requested just once.
    chat.server.put("rooms/-7/profileImg", QString(profile + '@' + profile));
    QJsonObject photo = message("Bob", chat.server.url("/photo.png"), stamp(0));
    photo["image"] = "TRUE";
    chat.server.put("message/-7/a", photo);
    chat.enter(chat.ann, "ann");
    for (const char *path : {"/profile.png", "/photo.png"}) {
        QCOMPARE(chat.server.requests(path).size(), 1);
        QCOMPARE(chat.server.requests(path)[0].header("Cookie"), "");
    }
}

static const TestCase s_case = testCase<tst_LumoMessenger>();
#include "tst_LumoMessenger.moc"

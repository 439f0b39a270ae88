/*
 * Checks what OtherApps opens, mails and shares, in two kinds of surroundings. With PLAT_DEVICE
 * set, calls are written to calls.txt in that folder, and opens.txt can list the schemes that may
 * be opened. While a Desktop object lives, PLAT_DEVICE is unset and PATH leads to three small
 * scripts; an OtherApps made then runs these, and words() tells what they were given. The Desktop
 * therefore has to be made before OtherApps::make() is called.
 */
#include "platform/core/Clock.h"
#include "platform/services/OtherApps.h"
#include "support/TestCase.h"

#include <QFile>
#include <QImage>
#include <QTemporaryDir>
#include <QTest>

using plat::OtherApps;

namespace {

// A computer whose programs only write down the words that they get.
class Desktop
{
public:
    // Changes the environment of the whole process until the destructor puts it back. PATH holds
    // just this folder, so the real programs are not found by name.
    Desktop()
    {
        for (const char *name : {"xdg-open", "xdg-email", "xdg-mime"}) {
            QFile program(m_folder.filePath(name));
            if (!program.open(QFile::WriteOnly))
                qFatal("%s cannot be written", name);
            // The arguments go to a .new file, one to a line, which is renamed when complete, so a
            // reader never finds half of it. mv needs its full path because PATH has no other
            // folder. In "xdg-mime query default text/plain" the third word is the kind: for the
            // four kinds listed a program is named, for others nothing is printed.
            program.write("#!/bin/sh\n"
                          "printf '%s\\n' \"$@\" >\"$0.new\" && /bin/mv \"$0.new\" \"$0.words\"\n"
                          "case $3 in */mailto | */plain | */pdf | */json) echo some.desktop ;; esac\n");
            program.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
        }
        qputenv("PATH", m_folder.path().toUtf8());
        qunsetenv("PLAT_DEVICE");
    }
    ~Desktop()
    {
        qputenv("PATH", m_path);
        qputenv("PLAT_DEVICE", m_device);
    }
    // Gives the arguments in their order without empty ones, or the word "nothing" after 30 s. The
    // .words file stays, so a second call for the same program may still see the words of an
    // earlier run.
    QStringList words(const QString &program) const // waits until it has run
    {
        QFile file(m_folder.filePath(program + ".words"));
        return QTest::qWaitFor([&file] { return file.open(QFile::ReadOnly); }, 30'000)
                   ? QString::fromUtf8(file.readAll()).split('\n', Qt::SkipEmptyParts)
                   : QStringList("nothing");
    }

private:
    // Read by the member initialisers, which run before the constructor's body changes both.
    const QByteArray m_path = qgetenv("PATH"), m_device = qgetenv("PLAT_DEVICE");
    QTemporaryDir m_folder;
};

} // namespace

// What the device folder says and keeps about other programs.
class tst_OtherApps : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void addressesAreOpenedAsWritten();
    void lettersAndShares();
    void desktopOpensNoPrograms_data();
    void desktopOpensNoPrograms();
    void desktopOpensWhatItHasSeen();
    void aBrowserMayShowTheRest();
    void addressesAttachNothing();

private:
    QStringList calls() const;
    QTemporaryDir m_folder;
};

void tst_OtherApps::initTestCase()
{
    // With the clock stopped, answers wait for Clock::step().
    plat::Clock::stop();
    qputenv("PLAT_DEVICE", m_folder.path().toUtf8());
}

// The file ends in a line break, so a list with calls in it ends with an empty string. With no
// file the list is empty.
QStringList tst_OtherApps::calls() const
{
    QFile file(m_folder.filePath("calls.txt"));
    return file.open(QFile::ReadOnly) ? QString::fromUtf8(file.readAll()).split('\n') : QStringList();
}

void tst_OtherApps::addressesAreOpenedAsWritten()
{
    auto &apps = plat::service<OtherApps>();
    QVERIFY(apps.open("HTTP://Example.COM/A?b=%41"));
    QVERIFY(!apps.canOpen("cardapp://Pay"));
    QVERIFY(!apps.open("cardapp://Pay"));
    QVERIFY(!apps.canOpen("mailto"));
    QCOMPARE(calls(), QStringList({"open HTTP://Example.COM/A?b=%41", ""}));

    QFile schemes(m_folder.filePath("opens.txt"));
    QVERIFY(schemes.open(QFile::WriteOnly));
    // From here on the listed schemes decide: cardapp matches in spite of the capital, and http,
    // which was opened while there was no list, is refused.
    schemes.write("tel\ncardApp\n");
    schemes.close();
    QVERIFY(apps.open("cardapp://Pay"));
    QVERIFY(!apps.canOpen("http://example.com"));
}

void tst_OtherApps::lettersAndShares()
{
    // Takes away the lines of the test before, since calls are added to the file and the folder is
    // shared.
    QFile::remove(m_folder.filePath("calls.txt"));
    auto &apps = plat::service<OtherApps>();
    QStringList answers;
    apps.compose({.to = {"kim@example.com"}, .subject = "합계", .text = "one\ntwo"},
                 [&](OtherApps::Sent sent) { answers << QString::number(sent); });
    apps.share({"title", QImage(4, 3, QImage::Format_RGB32)}, nullptr,
               [&](bool done) { answers << (done ? "y" : "n"); });
    QVERIFY(answers.isEmpty()); // never inside the call
    plat::Clock::step(0.1);
    QCOMPARE(answers, QStringList({"1", "y"}));
    // The keys are in alphabetical order, not in that of the call, and fields left empty are not
    // written. A picture is noted by its size.
    QCOMPARE(calls(), QStringList({R"(mail {"subject":"합계","text":"one\ntwo","to":"kim@example.com"})",
                                   R"(share ["title","picture 4 x 3"])", ""}));
}

void tst_OtherApps::desktopOpensNoPrograms_data()
{
    QTest::addColumn<QByteArray>("bytes");
    QTest::addColumn<bool>("isOpened");
    const QByteArray entry = "[Desktop Entry]\nType=Application\nExec=true\n";
    // The row's name is also the file's name. Either name or contents can forbid opening: "entry"
    // has no suffix but holds a desktop entry, while "SETUP.SH" holds a harmless word but has the
    // suffix of a script, in capitals.
    QTest::newRow("report.pdf") << QByteArray("%PDF-1.4") << true;
    QTest::newRow("list.json") << QByteArray("{}") << true;
    QTest::newRow("notes.txt") << QByteArray("notes") << true;
    QTest::newRow("list.csv") << QByteArray("a,b") << true;
    QTest::newRow("report.pdf.desktop") << entry << false;
    QTest::newRow("entry") << entry << false;
    QTest::newRow("SETUP.SH") << QByteArray("true") << false;
    QTest::newRow("script") << QByteArray("#!/bin/sh\ntrue") << false;
    QTest::newRow("game.jar") << QByteArray("PK\3\4") << false;
    QTest::newRow("SETUP.MSI") << QByteArray("x") << false;
}

void tst_OtherApps::desktopOpensNoPrograms()
{
    QFETCH(QByteArray, bytes);
    const Desktop desktop;
    const QTemporaryDir folder;
    QFile file(folder.filePath(QTest::currentDataTag()));
    QVERIFY(file.open(QFile::WriteOnly) && file.write(bytes) == bytes.size());
    file.close();
    QFETCH(bool, isOpened);
    QCOMPARE(OtherApps::make()->preview(file.fileName()), isOpened);
    // For a refused file words() would wait its full 30 s, so it is asked about opened ones alone.
    if (isOpened)
        QCOMPARE(desktop.words("xdg-open").size(), 1);
}

// An app could put a program in the place of a document that was found harmless.
void tst_OtherApps::desktopOpensWhatItHasSeen()
{
    const Desktop desktop;
    const QTemporaryDir folder;
    QFile file(folder.filePath("my notes.txt"));
    QVERIFY(file.open(QFile::WriteOnly) && file.write("notes") > 0 && file.flush());
    QVERIFY(OtherApps::make()->preview(file.fileName()));
    // Emptying the original after the call shows that the desktop was given a copy: that one still
    // reads "notes", under the same file name.
    QVERIFY(file.resize(0));
    QFile opened(desktop.words("xdg-open").value(0));
    QVERIFY(opened.fileName().endsWith("/my notes.txt"));
    QVERIFY(opened.open(QFile::ReadOnly));
    QCOMPARE(opened.readAll(), "notes");
    QVERIFY(!(opened.permissions() & QFile::WriteOwner)); // else changes would go with the copy
}

// The desktop gives it to the browser, which no question about programs tells of.
void tst_OtherApps::aBrowserMayShowTheRest()
{
    const Desktop desktop;
    const QTemporaryDir folder;
    QFile file(folder.filePath("a kind without a program.hwp"));
    QVERIFY(file.open(QFile::WriteOnly) && file.write("x") > 0);
    file.close();
    // The xdg-mime script names no program for this kind, so the answer is false, and yet xdg-open
    // is run.
    QVERIFY(!OtherApps::make()->preview(file.fileName())); // who asked may offer another way
    QVERIFY(desktop.words("xdg-open").value(0).endsWith(".hwp"));
}

void tst_OtherApps::addressesAttachNothing()
{
    const Desktop desktop;
    QFile file(m_folder.filePath("it's.txt"));
    QVERIFY(file.open(QFile::WriteOnly));
    // Ways to slip in an attachment with an address: as a mailto link, with a quote that ends the
    // address early, with that quote written as %27 or \x27, and as an option of xdg-email. None
    // of them may reach the program, while an address that merely has a quote in it is kept.
    const QStringList hostile{"mailto:kim@example.com?attach=/etc/hosts", "kim@example.com',attachment='/etc/hosts",
                              "kim@example.com%27,attachment=%27/etc/hosts",
                              R"(kim@example.com\x27,attachment=/etc/hosts)", "--attach"};
    OtherApps::make()->compose({.to = hostile + QStringList{"o'neil@example.com"},
                                .copy = hostile + QStringList{"'Kim Lee' <kim@example.com>"},
                                .files = {file.fileName()}},
                               [](OtherApps::Sent) {});
    // Options and values are arguments of their own, so the quote in the file's name is passed on
    // as it is. The receivers come last.
    QCOMPARE(desktop.words("xdg-email"), QStringList({"--utf8", "--cc", "'Kim Lee' <kim@example.com>", "--attach",
                                                      file.fileName(), "o'neil@example.com"}));

    // %41 is the letter A, so the second address also asks for an attachment: parameter names
    // count after decoding and in either case.
    for (const char *address : {"mailto:kim@example.com?attach=/etc/hosts", "MAILTO:?to=kim&%41ttachment=/etc/hosts"})
        QVERIFY(!OtherApps::make()->open(address));
    // Here attach= is part of the body's text and not the name of a parameter, so the letter is
    // opened as written.
    const QString letter = "mailto:kim@example.com?subject=Done?&body=I attach=nothing";
    QVERIFY(OtherApps::make()->open(letter));
    QCOMPARE(desktop.words("xdg-open"), QStringList(letter));
}

static const TestCase s_case = testCase<tst_OtherApps>();

#include "tst_OtherApps.moc"

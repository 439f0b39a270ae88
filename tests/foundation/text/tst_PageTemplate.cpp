/*
 * Checks that PageTemplate fills markers in one pass and escapes text for use inside a script's
 * string.
 */
#include "foundation/text/PageTemplate.h"
#include "support/TestCase.h"

#include <QJsonDocument>
#include <QTest>

class tst_PageTemplate : public QObject
{
    Q_OBJECT

private slots:
    void valuesAreNoMarkers();
    void scriptTextStaysText();
};

void tst_PageTemplate::valuesAreNoMarkers()
{
    // #MAP also begins #MAPTYPE, so the longer marker must win. Two values are markers themselves;
    // a second pass would replace them again.
    const PageTemplate::Values values{{"#MAP", "//#PATH"}, {"#MAPTYPE", "road"}, {"//#PATH", "#MAP"}, {"#위도", ""}};
    QCOMPARE(PageTemplate::fill(u"#MAP #MAPTYPE #위도;#fff //#PATH#MAP", values), "//#PATH road ;#fff #MAP//#PATH");
}

void tst_PageTemplate::scriptTextStaysText()
{
    const QString text = QStringLiteral("김's \"shop\" \\ </script><!--\r\n\u2028");
    const QString escaped = PageTemplate::scriptText(text);
    for (const QChar letter : QStringView(u"'\"<\r\n\u2028"))
        QVERIFY(!escaped.contains(letter));
    // Only escapes that JSON knows can be read back.
    QCOMPARE(QJsonDocument::fromJson(("[\"" + escaped + "\"]").toUtf8())[0].toString(), text);
}

static const TestCase s_case = testCase<tst_PageTemplate>();
#include "tst_PageTemplate.moc"

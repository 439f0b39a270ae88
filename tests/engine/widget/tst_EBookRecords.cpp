/*
 * Reads four book records one after the other from a single archive and checks their fields. Each
 * must consume exactly its own bytes, 8, 13, 11 and 10, or the next one starts at the wrong place.
 */
#include "engine/widget/EBookDictionaryInfo.h"
#include "engine/widget/EBookExplainInfo.h"
#include "engine/widget/EBookLinkInfo.h"
#include "foundation/archive/CArchiveX.h"
#include "support/TestCase.h"

#include <QTest>

class tst_EBookRecords : public QObject
{
    Q_OBJECT

private slots:
    void readInPlace();
};

void tst_EBookRecords::readInPlace()
{
    // fromHex skips the spaces, and the numbers have their low byte first. In the first link
    // 02000000 is the length of "ab" (6162); in the second ffffffff stands for no sound at all.
    CArchiveX archive(QByteArray::fromHex("01000000 02000000"              // explanation
                                          "03000000 0000 00 02000000 6162" // link with a sound
                                          "03000000 0000 01 ffffffff"      // link without one
                                          "0000 04000000 05000000"));      // dictionary
    EBookExplainInfo explain;
    EBookLinkInfo link, silent;
    EBookDictionaryInfo dictionary;
    explain.serialize(archive);
    link.serialize(archive);
    silent.serialize(archive);
    dictionary.serialize(archive);
    QCOMPARE(explain.m_nExplainFiguretype, 2);
    QVERIFY(!link.m_bVisibleIcon);
    QCOMPARE(link.m_WaveMemoryStream, "ab");
    // isNull rather than isEmpty, since a sound of length 0 would be empty too.
    QVERIFY(silent.m_WaveMemoryStream.isNull());
    QCOMPARE(dictionary.m_nDictionaryDisplayType, 4);
    QCOMPARE(dictionary.m_nDictionaryFigureType, 5);
    QVERIFY(archive.atEnd());
}

static const TestCase s_case = testCase<tst_EBookRecords>();
#include "tst_EBookRecords.moc"

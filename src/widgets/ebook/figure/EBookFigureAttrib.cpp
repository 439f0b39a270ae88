#include "widgets/ebook/figure/EBookFigureAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"
#include "widgets/ebook/base/EBookRecords.h"
#include "widgets/ebook/figure/FigureModel.h"
#include "widgets/ebook/rich/RtfReader.h"

void EBookFigureAttrib::serialize(CArchiveX &archive)
{
    EBookAtomExAttrib::serialize(archive);
    figureType = archive.toInt();
    figureModel = FigureModel::makeFigureModel(figureType);
    nRotateAngle = archive.toInt();
    nVerticalAlign = archive.toInt();
    rtfData = EBookRecords::readRTF(archive);
    if (EBookRecords::version(archive) >= 103)
        archive.toRTF(); // the same text in XAML
    if (figureModel)
        figureModel->serialize(archive);
    else
        VxLog::error(QStringLiteral("The figure %1 has the unknown type %2").arg(getProperVar()).arg(figureType));
    if (EBookRecords::version(archive) >= 110) {
        m_ParagraphInfo.serialize(archive);
        m_VoiceInfo.serialize(archive);
    }
}

QString EBookFigureAttrib::getTitle() const
{
    return RtfReader::read(rtfData).value_or(RichText()).string();
}

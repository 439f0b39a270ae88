#include "widgets/ebook/picture/EBookImageAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/ObjectImage.h"
#include "widgets/ebook/base/EBookRecords.h"

namespace {

template <class Record> void readNumbered(CArchiveX &archive, int count, QMap<int, Record> &records)
{
    for (; count > 0 && !archive.atEnd(); --count) {
        const int number = archive.toInt();
        Record record;
        record.serialize(archive);
        records.insert(number, record);
    }
}

} // namespace

void EBookImageAttrib::serialize(CArchiveX &archive)
{
    EBookAtomExAttrib::serialize(archive);
    if (archive.isStored())
        return;
    nImageViewType = archive.toInt();
    const int count = archive.toCount();
    if (!EBookRecords::hasRTF(archive))
        EBookRecords::skipFontMap(archive);
    readNumbered(archive, count, imageInfoDic);

    const int version = EBookRecords::version(archive);
    if (version > 101)
        gifPlay = GifPlayer::Rule::unpacked(archive.toInt());
    if (version >= 104)
        readNumbered(archive, archive.toCount(), m_VoiceInfoDic);
    if (version >= 115)
        readNumbered(archive, archive.toCount(), hyperLinkInfoDic);
}

EBookImageInfo EBookImageAttrib::entry(int number) const
{
    EBookImageInfo missing;
    missing.bShowImage = false;
    return imageInfoDic.value(number, missing);
}

void EBookImageAttrib::changeImageValue(const QString &path)
{
    EBookImageInfo info = autoMakeImageObject(path);
    if (!imageInfoDic.isEmpty()) {
        const EBookImageInfo before = entry(1);
        info.nImageAlign = before.nImageAlign;
        info.nImageFlip = before.nImageFlip;
        info.nImageStyle = before.nImageStyle;
        info.nImageAngle = before.nImageAngle;
        info.nImageStretch = before.nImageStretch;
    }
    imageInfoDic.insert(1, info);
}

void EBookImageAttrib::changeImagesValue(const QStringList &paths)
{
    if (nImageViewType != Slides)
        return;
    imageInfoDic.clear();
    for (int index = 0; index < paths.size(); ++index)
        imageInfoDic.insert(index + 1, autoMakeImageObject(paths[index]));
}

EBookImageInfo EBookImageAttrib::autoMakeImageObject(const QString &path)
{
    const auto image = std::make_shared<ObjectImage>();
    image->addRef();
    image->setImagePath(path);
    image->initObjectGDI(); // first, so that the form finds the same picture if it has it already

    EBookImageInfo info;
    info.nImageGDIKey = getKeyFromImage(image);
    info.imagePath = path;
    info.nImageStretch = EBookImageInfo::Whole;
    setGDIKeyWithKind(ImageKind, info.nImageGDIKey);
    return info;
}

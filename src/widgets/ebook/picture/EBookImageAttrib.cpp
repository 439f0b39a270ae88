/*
 * Reads the record of a picture widget and lets scripts replace its pictures. Reading fills maps
 * keyed by the stored numbers, with parts that depend on the version. A replacement is loaded
 * first, and the map changes only once there is image data; the new entry then holds the key that
 * the form gives for the image.
 */
#include "widgets/ebook/picture/EBookImageAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/ObjectImage.h"
#include "widgets/ebook/base/EBookRecords.h"

namespace {

template <class Record> void readNumbered(CArchiveX &archive, int count, QMap<int, Record> &records)
{
    // The end of the archive stops the loop even if the count promises more. A number that occurs
    // twice keeps the later record.
    for (; count > 0 && !archive.atEnd(); --count) {
        const int number = archive.toInt();
        Record record;
        record.serialize(archive);
        records.insert(number, record);
    }
}

// The picture is loaded before the form gets it, so that the form finds an equal one that it has already.
std::shared_ptr<ObjectImage> loadedImage(const QString &path)
{
    auto image = std::make_shared<ObjectImage>();
    image->addRef();
    image->setImagePath(path);
    image->initObjectGDI();
    return image;
}

} // namespace

void EBookImageAttrib::serialize(CArchiveX &archive)
{
    EBookAtomExAttrib::serialize(archive);
    nImageViewType = archive.toInt();
    const int count = archive.toCount();
    if (!EBookRecords::hasRTF(archive))
        EBookRecords::skipFontMap(archive);
    readNumbered(archive, count, imageInfoDic);

    // The parts follow one another without marks, so the tests must keep this order. Version 104
    // has the play rule and the voices but no links, which start at 115.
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
    // A fresh entry shows its image by default, so a missing one has to be switched off.
    missing.bShowImage = false;
    return imageInfoDic.value(number, missing);
}

bool EBookImageAttrib::hasVoice(int number) const
{
    const EBookVoiceInfo voice = m_VoiceInfoDic.value(number);
    return hasRecording(number) || (voice.isSpeech() && !voice.m_strVoiceText.isEmpty());
}

bool EBookImageAttrib::changeImageValue(const QString &path)
{
    const auto image = loadedImage(path);
    if (image->imageData().isEmpty())
        return false;
    EBookImageInfo info = autoMakeImageObject(image);
    // Alignment, flip, style, angle and fit carry over; titles and captions do not. With no
    // pictures before, the fit stays Whole.
    if (!imageInfoDic.isEmpty()) {
        const EBookImageInfo before = entry(1);
        info.nImageAlign = before.nImageAlign;
        info.nImageFlip = before.nImageFlip;
        info.nImageStyle = before.nImageStyle;
        info.nImageAngle = before.nImageAngle;
        info.nImageStretch = before.nImageStretch;
    }
    imageInfoDic.insert(1, info);
    return true;
}

bool EBookImageAttrib::changeImagesValue(const QStringList &paths)
{
    if (nImageViewType != Slides)
        return false;
    QList<std::shared_ptr<ObjectImage>> images;
    for (const QString &path : paths)
        images.append(loadedImage(path));
    const auto isMissing = [](const auto &image) { return image->imageData().isEmpty(); };
    // An empty list passes and clears the show. One loadable picture is enough: if the second of
    // three is missing, it still takes number 2.
    if (!images.isEmpty() && std::ranges::all_of(images, isMissing))
        return false;
    imageInfoDic.clear();
    for (const auto &image : std::as_const(images))
        imageInfoDic.insert(int(imageInfoDic.size()) + 1, autoMakeImageObject(image));
    return true;
}

EBookImageInfo EBookImageAttrib::autoMakeImageObject(const std::shared_ptr<ObjectImage> &image)
{
    EBookImageInfo info;
    info.nImageGDIKey = getKeyFromImage(image);
    info.imagePath = image->imagePath();
    info.nImageStretch = EBookImageInfo::Whole;
    // The key is set on the record as well as in the entry.
    setGDIKeyWithKind(ImageKind, info.nImageGDIKey);
    return info;
}

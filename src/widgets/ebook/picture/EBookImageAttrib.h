#pragma once

#include "widgets/ebook/base/EBookAtomExAttrib.h"
#include "widgets/ebook/base/EBookImageHyperLinkInfo.h"
#include "widgets/ebook/base/EBookVoiceInfo.h"
#include "widgets/ebook/picture/EBookImageInfo.h"
#include "widgets/ebook/picture/GifPlayer.h"

#include <QMap>

// The base of the records of single pictures, grids and slide shows. Pictures and voices are numbered from 1.
class EBookImageAttrib : public EBookAtomExAttrib
{
    STORED_CLASS(EBookImageAttrib, EBookAtomExAttrib)
public:
    enum ViewType { Single, Grid, Slides };

    void serialize(CArchiveX &archive) override;

    EBookImageInfo entry(int number) const; // a missing entry shows nothing
    bool hasRecording(int number) const { return !m_VoiceInfoDic.value(number).m_strVoiceMediaFile.isEmpty(); }
    bool hasVoice(int number) const; // a recording, or a text to speak

    // Paths are checked already: files of the app, or web addresses, which are fetched at once.
    // false: there is no such picture, and the former ones stay.
    bool changeImageValue(const QString &path);       // the first picture, in the look of the one before
    bool changeImagesValue(const QStringList &paths); // all pictures of a slide show

    int nImageViewType = Single;
    GifPlayer::Rule gifPlay;
    QMap<int, EBookImageInfo> imageInfoDic;
    QMap<int, EBookVoiceInfo> m_VoiceInfoDic;
    QMap<int, EBookImageHyperLinkInfo> hyperLinkInfoDic;

private:
    EBookImageInfo autoMakeImageObject(const std::shared_ptr<ObjectImage> &image);
};

#pragma once

#include "engine/widget/ScriptMember.h"
#include "foundation/io/JsonServerImage.h"
#include "foundation/io/PictureDownload.h"
#include "widgets/picture/field/PictureAttrib.h"
#include "widgets/picture/field/PictureField.h"

// A picture that is kept on the app's file server. Its field holds a reference to the file: see `ServerPathHandler`.
class Picture : public PictureField
{
    STORED_CLASS(Picture, PictureField)
public:
    void setImageToData(const QImage &image); // outside lists only below the record's size limit

    void setContentString(const QString &text, bool changeFlag) override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    QByteArray getImageData() const override { return m_value.bytes(); }
    void loadEnding() override;
    void asyncLoadEnding() override;
    bool saveEnding(int result) override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    void loadImage() override;
    void deleteImage() override;

    PictureAttrib *record() const { return getAttrib<PictureAttrib>(); }
    void showPicker(bool isCamera);
    void OnInsertPicture(const QByteArray &bytes);                  // stores the picture under a new name
    void setImageData(const QByteArray &bytes, bool isNew = false); // isNew: the server lacks the picture
    void imageDownLoad();
    void fetch(const QString &serverName);
    void takeFile(const QByteArray &bytes, const QString &serverName); // when the field still names that file
    void stopDownload();
    bool upload(const QString &reference, const QByteArray &bytes) const;
    void drawPicture(PictureDisplay &display, const QByteArray &bytes);

    ScriptResult get_PictureProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_PictureProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_PictureAction(const CVarArrayX &args, VariantX &value);
    bool saveFile(const QString &path) const;
    bool loadFile(const QString &path);

    static const ScriptMember<Picture> s_members[];
    static const ScriptAction<Picture> s_actions[];

    JsonServerImage m_fetch;
    std::unique_ptr<PictureDownload> m_download; // from a server that speaks XML
    QString m_strPickedImageName;
    bool m_bIsAsked = false; // the download has been tried for the next drawing
};

#pragma once

#include "engine/roles/OpenInput.h"
#include "engine/roles/RecordFile.h"
#include "engine/roles/StructDataWidgets.h"
#include "engine/widget/ScriptMember.h"
#include "foundation/io/PictureDownload.h"
#include "widgets/picture/field/PictureField.h"
#include "widgets/picture/field/ScanAttrib.h"

class ScanLayerView;
class UISignatureView;

// The image input: a photo, a signature or a drawing that is saved with the record. A binary field holds its bytes; a
// character field holds Base64, an address or a path in the app. `ScanInput` takes new pictures.
class Scan : public PictureField, public RecordFileOwner, public StructDataFile, public OpenInput
{
    STORED_CLASS(Scan, PictureField)
public:
    void initAttrib(); // for a widget that no form file has made
    void openCamera(); // starts the input that its type names, or opens the viewer

    void setImageData(const QByteArray &bytes, bool isLoad = false); // shows with the next refresh()
    void setImageDataWithUIImage(const QImage &image);               // a taken picture, with its events
    QImage getUIImage() const;                                       // the placeholder when there is no picture
    QString getBase64Data() const;
    QByteArray layerData() const { return m_value.bytes(); }
    void setLayerData(const QByteArray &blob, bool isLoad = false); // a damaged drawing changes nothing
    const QString &selectedImageName() const { return m_strSelectedImageName; }
    void setSelectedImageName(const QString &name) { m_strSelectedImageName = name; }
    int inputType() const;

    void setContentString(const QString &text, bool changeFlag) override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    QByteArray getImageData() const override;
    bool isMissingInput() const override;
    bool isDropTarget() const override { return true; }
    void setRunmode() override;
    void initControl() override;
    void removeControl() override;
    void loadEnding() override;
    void asyncLoadEnding() override;
    bool saveEnding(int result) override;
    void stopQueue() override;
    bool actionAtomExecute(CAtom *sender) override;
    void drawItem() override;
    void refresh() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

    void finishInput() override;
    RecordFile recordFile() const override;
    bool carriesFile() const override;
    bool hasRoom() const override;
    bool keepsStored() const override { return !getRowScroll() && m_value.keepsStored(); }
    void setFileData(const QByteArray &bytes) override;
    void fileLoaded() override { m_value.state().isLoaded = true; }
    bool createThumbnail() const override;
    void setImageOrgURL(const QString &address) override;
    QString thumbnailFieldName() const override;
    int thumbFieldIndex() const override;
    bool isThumbnailFieldMaster() const override;
    bool isStoredThumbnail() const override;

private:
    void loadImage() override { openCamera(); }
    bool takesClicks() const override;
    void tap() override;
    void deleteImage() override;
    PictureField *nextPicture(plat::Swipe::Way way) override;

    ScanAttrib *record() const { return getAttrib<ScanAttrib>(); }
    bool isCharType() const { return record() && record()->isCharType(); }
    bool hasLayer() const { return inputType() == PictureInputType::Layer; }
    bool isLocked() const { return record()->isDisabled() || record()->isReadOnly(); }
    void setFile(const QByteArray &bytes, bool isLoad); // a picture or a layer's drawing
    void setValue(const QByteArray &bytes, bool isLoad);
    QByteArray photo() const; // the picture, or the photo behind a drawing
    void setPhoto(const QByteArray &bytes, bool isLoad = false);
    bool isDrawing(const QByteArray &bytes) const; // of a layer; also an empty one
    bool hasDrawing() const;
    QByteArray requestImageDataWithUrl(const QString &text) const;
    QByteArray checkedFile(const QByteArray &bytes) const; // empty, unless they are a picture or a layer's drawing
    QByteArray fileOfBase64(const QString &text) const;
    void setBase64Text(const QByteArray &bytes);
    bool loadsLate(const QString &text) const; // its picture comes in the background
    void await(const QString &text, const std::optional<QString> &before);
    void takeAwaited(const QByteArray &bytes);
    void finishDownload() const; // for somebody who needs the picture at once
    void resolveText();
    void loadText(const QString &text);
    struct Awaited // a text whose picture is on its way
    {
        QString text;
        std::optional<QString> before;             // what a script has replaced by the text; none: the record has it
        std::unique_ptr<PictureDownload> download; // none: the picture loads when the form has been drawn
    };
    void assignText(const QString &text);
    void finishAssigned();
    void takeAssigned(QString text, const QByteArray &bytes);
    void takeInput(); // a signature or drawing that nobody has confirmed
    bool loadCell(bool inBackground);
    void raiseChangeLater(); // unless another record shows by then

    // ScanDisplay.cpp
    void drawPicture(PictureDisplay &display, const QByteArray &bytes);
    void showPad();
    void removePad();
    bool isSigned() const;      // the pad has strokes
    ScanLayerView *showLayer(); // with the photo and the drawing; nullptr: another input type, or no view
    void removeLayerView();
    template <class Canvas> Canvas *addCanvas();

    // ScanScript.cpp
    ScriptResult get_ImageProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_ImageProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult set_LayerProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_ImageAction(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_LayerAction(int id, const CVarArrayX &args, VariantX &value);
    bool resizeImage(QSize size);
    bool saveImage(const QString &relativePath);

    static const ScriptMember<Scan> s_members[];
    static const ScriptAction<Scan> s_actions[];

    QPointer<UISignatureView> m_signatureView; // belongs to the control, as the layer view does
    QPointer<ScanLayerView> m_scanLayerView;
    int m_nPadRow = 0;
    QImage m_watermark;
    QString m_watermarkPath;
    QString m_strSelectedImageName;

    // Outside lists: how the picture in m_value stands to the content text
    QString m_strResolved;   // the text that it stands for
    bool m_bIsTaken = false; // it was taken, and not loaded for the text
    std::optional<Awaited> m_awaited;
};

#pragma once

#include "widgets/ebook/base/EBookAtomExAttrib.h"
#include "widgets/ebook/base/EBookVoiceInfo.h"
#include "widgets/ebook/rich/EBookParagraphInfo.h"

#include <QRectF>

#include <optional>

class FigureModel;

// The record of a figure: its shape, the text inside, and the voice that a tap starts.
class EBookFigureAttrib : public EBookAtomExAttrib
{
    STORED_CLASS(EBookFigureAttrib, EBookAtomExAttrib)
public:
    void serialize(CArchiveX &archive) override;
    QString getTitle() const; // the text without its looks

    int figureType = 0;
    std::shared_ptr<FigureModel> figureModel; // null: the type is unknown
    int nRotateAngle = 0;                     // degrees, clockwise
    int nVerticalAlign = 0;
    QByteArray rtfData;
    std::optional<QRectF> rtfRect; // the text's place, which the widget reads; older files give the text all the room
    EBookParagraphInfo m_ParagraphInfo;
    EBookVoiceInfo m_VoiceInfo;
};

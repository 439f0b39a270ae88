#pragma once

#include "widgets/ebook/picture/EBookImageAttrib.h"

// The record of a grid of pictures, which may be a quiz.
class EBookMultiImageAttrib : public EBookImageAttrib
{
    STORED_CLASS(EBookMultiImageAttrib, EBookImageAttrib)
public:
    void serialize(CArchiveX &archive) override;

    bool isQuiz() const { return nMultiType == 1; }

    int nMultiModeRowCount = 0;
    int nMultiModeColumnCount = 0;
    int nMultiType = 0;
    int nRightAnswerIndex = 0; // from 1
    QString rightAnswerComment;
    QString wrongAnswerComment;
    int nTitleHeight = 0;
    int nContentHeight = 0; // of the caption
    int nMainTitleVertAlign = 0;
    int nMainContentVertAlign = 0;
    QByteArray rtfMultiTitleData;
    QByteArray rtfMultiContentData;
};

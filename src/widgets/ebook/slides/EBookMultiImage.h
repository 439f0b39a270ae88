#pragma once

#include "widgets/ebook/picture/EBookImage.h"

class EBookMultiImageAttrib;

namespace plat {
class Button;
} // namespace plat

// Pictures in rows and columns. As a quiz each has a check box, and a button tells whether the right one is picked.
class EBookMultiImage : public EBookImage
{
    STORED_CLASS(EBookMultiImage, EBookImage)
public:
    bool hitTestEnded(const plat::Fingers &touches) override;

private:
    void setItems(plat::View &content) override;

    void addPictures(plat::View &content, const EBookMultiImageAttrib &attrib);
    void addQuiz(plat::View &content, const EBookMultiImageAttrib &attrib);
    void tapCheckBox(int number);
    void tapCheckAnswer();
    void showResult(const QString &mark, const QString &comment);

    // All belong to the content.
    QList<QPointer<plat::View>> m_pictures; // their tags are their numbers
    QList<QPointer<plat::Button>> m_checkBoxes;
    QPointer<plat::View> m_pCorrectView;
    int m_nPicked = 0; // from 1; 0: none
};

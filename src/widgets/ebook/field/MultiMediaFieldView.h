#pragma once

#include "platform/view/View.h"

namespace plat {
class Button;
class ImageView;
class TextBox;
} // namespace plat

// The views of a multimedia field: a frame with a button for each kind, and over it the content or its thumbnail.
class MultiMediaFieldView : public plat::View
{
public:
    enum Caption { NoCaption, Above, Below };
    explicit MultiMediaFieldView(QSizeF size); // of the field without its caption

    std::function<void(int kind)> onKind;
    std::function<void()> onMenu, onThumbnail, onMore;

    void showEmpty();
    void showFilled(bool hasMenu);
    double placeCaption(Caption caption);     // answers the height with the caption
    void setThumbnail(const QImage &picture); // in place of the content; null: the content shows
    void clearContent();
    void addMoreLabel(int count);
    void openViewer(const QByteArrayList &pictures, int index);

    plat::View &multiMediaView() const { return *m_pMultiMediaView; }
    plat::TextBox &inputTextView() const { return *m_pInputTextView; }
    plat::TextBox &subInputTextView() const { return *m_pSubInputTextView; }

private:
    plat::Button *addButton(const char *picture);

    QSizeF m_size;
    bool m_bHasMenu = false;
    // All belong to this view.
    plat::View *m_pDrawView;
    plat::View *m_pContainerView;
    plat::View *m_pMultiMediaView;
    plat::ImageView *m_pThumbnailView;
    plat::TextBox *m_pSubInputTextView;
    plat::TextBox *m_pInputTextView;
    plat::Button *m_pMenuButton;
};

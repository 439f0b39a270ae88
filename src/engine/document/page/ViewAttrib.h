#pragma once

#include "foundation/archive/CObjectX.h"
#include "foundation/containers/CArrayX.h"
#include "foundation/graphics/Color.h"
#include "foundation/graphics/VxSize.h"

#include <QString>

// What the designer set for one page: size, background and the heights of its menu areas.
class ViewAttrib : public CObjectX
{
    STORED_CLASS(ViewAttrib, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    const VxSize &formSize() const { return m_szFormSize; }
    const Color &getViewColor() const { return m_clViewColor; }
    void setViewColor(const Color &color) { m_clViewColor = color; }
    int imageKey() const { return m_nImageKey; } // of the background image; -1: none
    // The page shows that image, also when none was designed.
    void setImageKey(int key)
    {
        m_nImageKey = key;
        m_uiViewAttrib |= BackgroundImage;
    }
    int imgDisplay() const { return m_nImgDisplay; } // how that image is laid out
    bool isBackgroundImage() const { return (m_uiViewAttrib & BackgroundImage) != 0; }
    bool useMenuArea() const { return (m_uiViewAttrib & 0x1000) != 0; }
    int getTopMenuHeight() const { return useMenuArea() ? m_TopMenuHeight : 0; }
    void setTopMenuHeight(int height) { m_TopMenuHeight = height; }
    int getBottomMenuHeight() const { return useMenuArea() ? m_BottomMenuHeight : 0; }
    void setBottomMenuHeight(int height) { m_BottomMenuHeight = height; }

private:
    static constexpr quint32 BackgroundImage = 0x400;

    VxSize m_szFormSize;
    Color m_clViewColor;
    QString m_strImagePath = "";
    int m_nImageKey = -1;
    int m_nImgDisplay = 0;
    quint32 m_uiViewAttrib = 0;
    int m_TopMenuHeight = 0;
    int m_BottomMenuHeight = 0;
    CArrayX m_pMenuList;
};

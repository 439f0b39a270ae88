#pragma once

#include "foundation/archive/CObjectX.h"
#include "foundation/graphics/Color.h"
#include "foundation/graphics/Font.h"
#include "foundation/graphics/VxSize.h"

#include <QMap>
#include <QString>

// The frame of a form: its size, title, bars, and how it stands on the screen.
class FrameAttrib : public CObjectX
{
    STORED_CLASS(FrameAttrib, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    VxSize getFrameSize() const; // what is left for the form in its present orientation
    void setFrameSize(const VxSize &size);
    const VxSize &designSize() const { return m_objFrameSize; }
    void setDesignSize(const VxSize &size) { m_objFrameSize = size; }
    int designHeight() const; // in the present orientation, with the strip that the status bar takes

    const QString &title() const { return m_strTitle; }
    const QString &name() const { return m_strName; }
    void setName(const QString &name) { m_strName = name; }
    const QString &getFieldName() const { return m_strFieldName; }

    bool isOutsideClose() const { return has(0); }
    bool isLRLeft() const { return has(1); }
    bool isLRCenter() const { return has(2); }
    bool isLRRight() const { return has(3); }
    bool isTBTop() const { return has(4); }
    bool isTBCenter() const { return has(5); }
    bool isTBButtom() const { return has(6); }
    bool isTitleHidden() const { return has(7); }
    bool isPreventCapture() const { return has(8); }
    bool isWndSize() const { return has(11); }
    bool isKeepScreenOn() const { return has(KeepScreenOn); }
    void setKeepScreenOn(bool on);
    bool isSystemNavigation() const { return has(14); }
    bool isNotClear() const { return has(18); }
    bool isHorizonalView() const { return has(HorizonalView); }
    void setHorizonalView(bool horizontal);
    bool isUsedInfoBar() const { return !has(23); } // the status bar shows
    bool isTransparentView() const { return has(25); }
    bool enableVerticalScroll() const { return !has(27); }
    bool isNavigationBar() const { return has(29); }

    qint64 uiFormAnimation() const { return m_uiFormAnimation; } // how the form enters
    int versionInfo() const { return m_nVersionInfo; }

    // Bars, in units of the form. The bottom bar reaches from StartH down to EndH.
    int topBarHeight() const { return m_nTopBarHeight; }
    int bottomBarHeight() const { return m_nBottomBarHeight; }
    int bottomBarStartH() const { return m_nBottomBarStartH; }
    int bottomBarEndH() const { return m_nBottomBarEndH; }
    int modelStatusBarHeight() const { return m_nModelStatusBarHeight; } // the height that the form was designed with
    int modelNavigationHeight() const { return m_nModelNavigationHeight; }

private:
    static constexpr int KeepScreenOn = 13, HorizonalView = 22;
    bool has(int bit) const { return (m_uiFrameAttrib >> bit & 1) != 0; }
    VxSize turned(const VxSize &size) const;
    void readBars(CArchiveX &archive, int builderVersion);

    VxSize m_objFrameSize;
    QString m_strTitle = "";
    QString m_strName = "";
    QString m_strFieldName = "";
    quint32 m_uiFrameAttrib = 0;
    Font m_ptTitleFont;
    Color m_clTitleColor;
    QMap<QString, QString> m_mapMetaData;
    int m_nLogTime = 0;
    qint64 m_uiFormAnimation = 0;
    int m_nTargetDiviceIndex = 0;
    int m_nTopBarHeight = 0;
    int m_nBottomBarHeight = 0;
    int m_nBottomBarStartH = 0;
    int m_nBottomBarEndH = 0;
    int m_nModelStatusBarHeight = 32;
    int m_nModelNavigationHeight = 64;
    int m_nVersionInfo = 0;
};

#pragma once

#include "foundation/archive/ISerializeX.h"
#include "foundation/graphics/Color.h"
#include "foundation/graphics/Font.h"

// The title and look of one page of a tab view.
class CTabPageItem : public ISerializeX
{
    STORED_CLASS(CTabPageItem, ISerializeX)
public:
    void serialize(CArchiveX &archive) override;

    const QString &tabName() const { return m_strTabName; }
    void setTabName(const QString &name) { m_strTabName = name; }
    const QString &fieldInfo() const { return m_strFieldInfo; }
    Color colorFore() const { return m_colorFore; }
    void setColorFore(Color color) { m_colorFore = color; }
    Color colorBack() const { return m_colorBack; }
    void setColorBack(Color color) { m_colorBack = color; }
    const Font &font() const { return m_selectFont; }
    void setFont(const Font &font) { m_selectFont = font; }

private:
    QString m_strTabName;
    QString m_strFieldInfo;
    Color m_colorFore;
    Color m_colorBack;
    Font m_selectFont;
    bool m_bCheckTableName = false; // never in a file
};

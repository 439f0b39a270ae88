#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/See.h"

class GaugeAttrib;

// The base of the progress widgets: a value that scripts set and advance. Its kinds differ only in their painting.
class Gauge : public See
{
    STORED_CLASS(Gauge, See)
public:
    void initControl() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    virtual void paint(QPainter &painter, const QRectF &rect, const GaugeAttrib &attrib) const = 0;
    static void drawCaption(QPainter &painter, const QRectF &rect, const GaugeAttrib &attrib, const QString &text);

private:
    ScriptResult get_ProgProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_ProgProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_ProgAction(int id, const CVarArrayX &args, VariantX &value);

    static const ScriptMember<Gauge> s_members[];
    static const ScriptAction<Gauge> s_actions[];
};

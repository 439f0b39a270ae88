/*
 * Loads the design record of a widget, copies it between widgets, and finds the drawing objects
 * that it names by key. serialize fills the record from a form; assignCopy runs copyStruct first
 * and then adds the content. The lookups go through m_objGDIMgr, which may be null: objects then
 * come back as nullptr and keys as -1. A key has a meaning only within one manager, so copyGDIKey
 * translates it when two records have different ones.
 */
#include "engine/widget/Attrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/GDIMgr.h"
#include "foundation/graphics/ObjectBrush.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/graphics/ObjectPen.h"
#include "platform/io/Bundle.h"

void Attrib::serialize(CArchiveX &archive)
{
    // The reads must keep this order, as each takes the next value from the archive. Values that
    // are not used are read all the same, so that those after them line up.
    CObjectX::serialize(archive);
    const int version = archive.getVersion("__CAttrib");
    m_nAttrib = archive.toInt();
    const int opacity = archive.toInt(); // older forms hold a number here that means nothing
    m_nAtomOpacity = version >= 138 ? opacity : 100;
    m_strProperVar = archive.toStringX();
    m_strRefProperVar = archive.toStringX();
    m_strOperate = archive.toStringX();
    m_strModelName = archive.toStringX();
    // One number holds six switches: 0x12 sets m_bDisabled (0x02) and m_bProperBtnExec (0x10). The
    // bits 0x20 and 0x40 are not looked at.
    const int flags = archive.toUInt();
    m_bVisible = flags & 0x01;
    m_bDisabled = flags & 0x02;
    m_bVanish = flags & 0x04;
    m_bAutoDisabled = flags & 0x08;
    m_bProperBtnExec = flags & 0x10;
    m_bShadow = flags & 0x80;
    if (version >= 130)
        m_strClassName = archive.toStringX();
    if (version >= 140)
        archive.toStringX(); // reserved
    m_oaOperate.serialize(archive);
}

void Attrib::copyStruct(const Attrib *source)
{
    if (!source)
        return;
    // A manager that is already set stays, since the keys of this record belong to it.
    if (!m_objGDIMgr)
        m_objGDIMgr = source->m_objGDIMgr;
    m_bVisible = source->m_bVisible;
    m_bDisabled = source->m_bDisabled;
    m_bVanish = source->m_bVanish;
    m_bAutoDisabled = source->m_bAutoDisabled;
    m_bProperBtnExec = source->m_bProperBtnExec;
    m_bShadow = source->m_bShadow;
    m_strClassName = source->m_strClassName;
}

bool Attrib::assignCopy(const Attrib *source, CopyOption copyOption)
{
    copyStruct(source);
    if (copyOption == CopyOption::DesignOnly)
        return false;
    if (source) {
        m_strProperVar = source->m_strProperVar;
        m_strRefProperVar = source->m_strRefProperVar;
        m_strModelName = source->m_strModelName;
        m_oaOperate = source->m_oaOperate;
    }
    return true;
}

ObjectPen *Attrib::getPen(int key) const
{
    return m_objGDIMgr ? m_objGDIMgr->getPen(key) : nullptr;
}

ObjectBrush *Attrib::getBrush(int key) const
{
    return m_objGDIMgr ? m_objGDIMgr->getBrush(key) : nullptr;
}

ObjectFont *Attrib::getFont(int key) const
{
    return m_objGDIMgr ? m_objGDIMgr->getFont(key) : nullptr;
}

ObjectImage *Attrib::getImage(int key) const
{
    ObjectImage *image = m_objGDIMgr ? m_objGDIMgr->getImage(key) : nullptr;
    // prepare runs at each call, so asking for an image may change it although the method is
    // const.
    if (image)
        image->prepare();
    return image;
}

int Attrib::getKeyFromPen(const std::shared_ptr<ObjectPen> &pen) const
{
    return m_objGDIMgr ? m_objGDIMgr->getKeyFromPen(pen) : -1;
}

int Attrib::getKeyFromBrush(const std::shared_ptr<ObjectBrush> &brush) const
{
    return m_objGDIMgr ? m_objGDIMgr->getKeyFromBrush(brush) : -1;
}

int Attrib::getKeyFromFont(const std::shared_ptr<ObjectFont> &font) const
{
    return m_objGDIMgr ? m_objGDIMgr->getKeyFromFont(font) : -1;
}

int Attrib::getKeyFromImage(const std::shared_ptr<ObjectImage> &image) const
{
    return m_objGDIMgr ? m_objGDIMgr->getKeyFromImage(image) : -1;
}

// The same key may name another pen in another form. So the source's object is copied, and this
// form's manager is asked for the key of the copy.
int Attrib::copyGDIKey(const Attrib &source, int kind) const
{
    const int key = source.getGDIKey(kind);
    // This stands before the test of the managers, so a font without settings is filled in even
    // when the key is then answered unchanged.
    if (kind == FontKind) {
        ObjectFont *font = source.getFont(key);
        if (font && font->getFont() == Font()) // the source gets the usual font too
            font->setFont(Font(plat::Bundle::text("Font Round2", ""), 0, 13));
    }
    if (!m_objGDIMgr || m_objGDIMgr == source.m_objGDIMgr)
        return key;

    // At most one of the three blocks runs, as the pointer stays null unless the kind fits.
    // Images, and keys for which the source has no object, end at -1.
    if (const ObjectPen *pen = kind == PenKind ? source.getPen(key) : nullptr) {
        auto copy = std::make_shared<ObjectPen>();
        copy->copy(*pen);
        return getKeyFromPen(copy);
    }
    if (const ObjectBrush *brush = kind == BrushKind ? source.getBrush(key) : nullptr) {
        auto copy = std::make_shared<ObjectBrush>();
        copy->copy(*brush);
        return getKeyFromBrush(copy);
    }
    if (const ObjectFont *font = kind == FontKind ? source.getFont(key) : nullptr) {
        auto copy = std::make_shared<ObjectFont>();
        copy->setFont(font->getFont());
        copy->setColor(font->getColor());
        return getKeyFromFont(copy);
    }
    return -1;
}

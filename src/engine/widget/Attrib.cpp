#include "engine/widget/Attrib.h"

#include "platform/NotBuilt.h"

void Attrib::serialize(CArchiveX &)
{
    notBuilt("Attrib::serialize");
}

void Attrib::copyStruct(const Attrib *)
{
    notBuilt("Attrib::copyStruct");
}

bool Attrib::assignCopy(const Attrib *, int)
{
    notBuilt("Attrib::assignCopy");
    return {};
}

ObjectPen *Attrib::getPen(int) const
{
    notBuilt("Attrib::getPen");
    return {};
}

ObjectBrush *Attrib::getBrush(int) const
{
    notBuilt("Attrib::getBrush");
    return {};
}

ObjectFont *Attrib::getFont(int) const
{
    notBuilt("Attrib::getFont");
    return {};
}

ObjectImage *Attrib::getImage(int) const
{
    notBuilt("Attrib::getImage");
    return {};
}

int Attrib::getKeyFromPen(const std::shared_ptr<ObjectPen> &) const
{
    notBuilt("Attrib::getKeyFromPen");
    return {};
}

int Attrib::getKeyFromBrush(const std::shared_ptr<ObjectBrush> &) const
{
    notBuilt("Attrib::getKeyFromBrush");
    return {};
}

int Attrib::getKeyFromFont(const std::shared_ptr<ObjectFont> &) const
{
    notBuilt("Attrib::getKeyFromFont");
    return {};
}

int Attrib::getKeyFromImage(const std::shared_ptr<ObjectImage> &) const
{
    notBuilt("Attrib::getKeyFromImage");
    return {};
}

int Attrib::getGDIKey(int) const
{
    notBuilt("Attrib::getGDIKey");
    return {};
}

bool Attrib::setGDIKeyWithKind(int, int)
{
    notBuilt("Attrib::setGDIKeyWithKind");
    return {};
}

QString Attrib::getTableName(bool) const
{
    notBuilt("Attrib::getTableName");
    return {};
}

QString Attrib::getFieldName(bool) const
{
    notBuilt("Attrib::getFieldName");
    return {};
}

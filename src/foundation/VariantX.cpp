#include "foundation/VariantX.h"

#include "foundation/CVarArrayX.h"
#include "foundation/VxDataTable.h"
#include "platform/NotBuilt.h"

VariantX::VariantX(VariantX &&) noexcept
{
}

VariantX &VariantX::operator=(VariantX &&) noexcept
{
    notBuilt("VariantX::operator=");
    static VariantX nothing;
    return nothing;
}

VariantX::Type VariantX::type() const
{
    notBuilt("VariantX::type");
    return {};
}

void VariantX::setValueWithInt(int)
{
    notBuilt("VariantX::setValueWithInt");
}

void VariantX::setValueWithDouble(double)
{
    notBuilt("VariantX::setValueWithDouble");
}

void VariantX::setValueWithDecimal(const Decimal &)
{
    notBuilt("VariantX::setValueWithDecimal");
}

void VariantX::setValueWithString(const QString &)
{
    notBuilt("VariantX::setValueWithString");
}

void VariantX::setValueWithCObjectX(std::shared_ptr<CObjectX>)
{
    notBuilt("VariantX::setValueWithCObjectX");
}

void VariantX::setValueWithObject(const QVariant &)
{
    notBuilt("VariantX::setValueWithObject");
}

void VariantX::setValueWithCVarArrayX(const CVarArrayX &)
{
    notBuilt("VariantX::setValueWithCVarArrayX");
}

void VariantX::setValueWithCStringArray(const CStringArray &)
{
    notBuilt("VariantX::setValueWithCStringArray");
}

void VariantX::setValueWithDatatable(const VxDataTable *)
{
    notBuilt("VariantX::setValueWithDatatable");
}

VariantX &VariantX::copyWith(const VariantX &)
{
    notBuilt("VariantX::copyWith");
    static VariantX nothing;
    return nothing;
}

void VariantX::initValue()
{
    notBuilt("VariantX::initValue");
}

void VariantX::clear()
{
    notBuilt("VariantX::clear");
}

CVarArrayX &VariantX::makeVarArray()
{
    notBuilt("VariantX::makeVarArray");
    static CVarArrayX nothing;
    return nothing;
}

VxDataTable &VariantX::makeDataTable()
{
    notBuilt("VariantX::makeDataTable");
    static VxDataTable nothing;
    return nothing;
}

int VariantX::toInt() const
{
    notBuilt("VariantX::toInt");
    return {};
}

double VariantX::toDouble() const
{
    notBuilt("VariantX::toDouble");
    return {};
}

Decimal VariantX::toDecimal() const
{
    notBuilt("VariantX::toDecimal");
    return {};
}

bool VariantX::toBool() const
{
    notBuilt("VariantX::toBool");
    return {};
}

QString VariantX::toStringX() const
{
    notBuilt("VariantX::toStringX");
    return {};
}

QVariant VariantX::getValue() const
{
    notBuilt("VariantX::getValue");
    return {};
}

QVariant VariantX::toObject() const
{
    notBuilt("VariantX::toObject");
    return {};
}

QStringList VariantX::toArray() const
{
    notBuilt("VariantX::toArray");
    return {};
}

QList<QStringList> VariantX::toObArray() const
{
    notBuilt("VariantX::toObArray");
    return {};
}

const std::shared_ptr<CObjectX> &VariantX::pObjVal() const
{
    notBuilt("VariantX::pObjVal");
    static std::shared_ptr<CObjectX> nothing;
    return nothing;
}

CVarArrayX *VariantX::pvaArray() const
{
    notBuilt("VariantX::pvaArray");
    return {};
}

VxDataTable *VariantX::datatable() const
{
    notBuilt("VariantX::datatable");
    return {};
}

VariantX::Type VariantX::getVariantXType(const QString &)
{
    notBuilt("VariantX::getVariantXType");
    return {};
}

void VariantX::Drop::operator()(CVarArrayX *) const
{
    notBuilt("VariantX::Drop::operator()");
}

void VariantX::Drop::operator()(VxDataTable *) const
{
    notBuilt("VariantX::Drop::operator()");
}

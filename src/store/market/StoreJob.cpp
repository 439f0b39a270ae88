/*
 * Builds the captions of the jobs in the order of their codes, so an entry's place plus
 * getJobDefault() is its code: "Finance, wages", at 2, is 54.
 */
#include "store/market/StoreJob.h"

#include "platform/io/Bundle.h"

QStringList StoreJob::labels()
{
    QStringList all;
    for (const char *key :
         {"Planning, strategy", "Staff, general affairs", "Finance, wages", "Sales, shops", "Import, export",
          "Purchasing", "Material, store", "Logistics", "Marketing", "Production", "Quality", "R&D, technology",
          "After-sales, CRM", "Training", "Public service", "Other job"})
        all << plat::Bundle::text(key) + "  ";
    return all;
}

namespace Vyr;

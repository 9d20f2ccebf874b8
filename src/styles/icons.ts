// One import for all pages, so that the build has a single file with icons.
import 'virtual:uno:icons.css'

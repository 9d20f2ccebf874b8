// The build takes them from one place.
import 'virtual:uno:icons.css'
